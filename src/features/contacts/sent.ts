import { onceEach } from '@/api/once'

/** Teams and invitations whose answers got lost aren't made a second time, also when their page was opened anew. */
export const sent = onceEach()
