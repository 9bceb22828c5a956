/** Whether the service agreement with the payroll partner has to be signed again. */
export interface Signing {
  needReSign: boolean
  /** The partner's page where that is done; it opens once. */
  signUrl: string
}
