import type { TaskFile } from '@/api/records/resident'

/** A period of leave, or of a clock-in that is made up: "2027-06-05 09:00". */
export interface TimeRange {
  start: string
  end: string
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** `type`: 1 to be signed, 2 in progress, 3 done; by default all. */
    'pages/page/onSite/projectService/zcTasks': { type?: string }
    'pages/page/onSite/projectService/zcTaskDetail': { taskNo: string }
    'pages/page/onSite/projectService/zcTaskFeed': { taskNo: string }
    'pages/page/onSite/projectService/jxListDetail': { id: string }
    /** The working hours at the site, as "09:00". */
    'pages/page/onSite/projectService/serviceStatistic': {
      attendanceStartTime?: string
      attendanceEndTime?: string
    }
    /** "0" asks for a period of one or more days, "1" for a period within one day. */
    'pages/page/onSite/projectService/chooseBBTime': { current: string }
    /** `type`: "1" leave, "2" a clock-in that is made up. */
    'pages/page/onSite/projectService/reportedToApplicationInfo': { id: string; type: string }
    'pages/page/onSite/problemManagement/probleDetails': { problemNo: string }
  }

  interface PageResults {
    'pages/page/onSite/projectService/chooseBBTime': TimeRange
  }

  interface ChannelMessages {
    /** For the page that lists the files of a task. */
    zcTaskFile: TaskFile[]
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A problem was reported: the list starts again from the top. */
    siteProblemAdded: true
  }
}
