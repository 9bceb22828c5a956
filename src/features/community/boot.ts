import type { Boot } from '@/session'
import { mayEnterCommunity } from './agreement'

export default {
  beforeTab: (address) =>
    address !== 'pages/page/ecologicalCommunity/ecologicalCommunity' || mayEnterCommunity(),
} satisfies Boot
