/** What earns points, and whether it is awarded or withdrawn. */
export interface PointsRequest {
  /**
   * "5" minutes of video, "6" minutes of reading, "8" a like or favourite, "18" a question, "19" a comment,
   * "20" sharing, "21" following, "22" a passed exam, "23" minutes of study, "24" the first login of the day.
   */
  operateType: '5' | '6' | '8' | '18' | '19' | '20' | '21' | '22' | '23' | '24'
  isAdd: '1' | '0'
  /** For the minutes: how many, above 0. */
  points?: number
  /** For sharing: the number and kind of what was shared. */
  labelNo?: string
  dataType?: string
}
