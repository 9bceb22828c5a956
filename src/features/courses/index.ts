import { lazyComponent } from '@/lib/lazyComponent'

/** A course in a list: `<CourseCard :course="row" />`. A tap opens it. */
export const CourseCard = lazyComponent(() => import('./parts/CourseCard.vue'))
