import { lend } from '@/lib/part'

/** A course in a list: `<CourseCard :course="row" />`. A tap opens it. */
export const CourseCard = lend(() => import('./parts/CourseCard.vue'))
