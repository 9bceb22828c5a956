/*
 * Registers the loader of a report kind as soon as it is imported.
 */
import { addReportKinds } from '@/features/order'

addReportKinds({ productProblem: () => import('./problemReport') })
