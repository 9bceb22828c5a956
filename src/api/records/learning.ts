/** What people have learned, as others see it. */

/** An engineer of a provider, with how far he is. */
export interface Learner {
  engineerId: string
  name: string
  /** The code of his picture. */
  avatar: string
  /** Courses that he has begun, and how many of them he has finished. */
  courseNum: number
  finishNum: number
  /** Exams that he has passed, and those still open. */
  passNum: number
  waitNum: number
}

/** A certificate of the maker's that the user holds. */
export interface ValidCertificate {
  id: string
  certificateName: string
  /** "yyyy-MM-dd", or empty for one without an end. */
  validTime: string
}
