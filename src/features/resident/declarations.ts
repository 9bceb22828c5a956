import type { TaskFile } from '@/api/records/resident'

/** When a leave or a made-up clock begins and ends: "2027-06-05 09:00". */
export interface TimeRange {
  start: string
  end: string
}

declare module '@/platform/pages' {
  interface PageQueries {
    /** `type`: 1 to be signed, 2 in process, 3 done; all without it. */
    'pages/page/onSite/projectService/zcTasks': { type?: string }
    'pages/page/onSite/projectService/zcTaskDetail': { taskNo: string }
    'pages/page/onSite/projectService/zcTaskFeed': { taskNo: string }
    'pages/page/onSite/projectService/jxListDetail': { id: string }
    /** When the engineer's day begins and ends: "09:00". */
    'pages/page/onSite/projectService/serviceStatistic': {
      attendanceStartTime?: string
      attendanceEndTime?: string
    }
    /** "0" asks for some days in a row, "1" for times of one day. */
    'pages/page/onSite/projectService/chooseBBTime': { current: string }
    /** `type`: "1" a leave, "2" clocks to be made up. */
    'pages/page/onSite/projectService/reportedToApplicationInfo': { id: string; type: string }
    'pages/page/onSite/problemManagement/probleDetails': { problemNo: string }
  }

  interface PageResults {
    'pages/page/onSite/projectService/chooseBBTime': TimeRange
  }

  interface ChannelMessages {
    /** To the page that lists a task's files. */
    zcTaskFile: TaskFile[]
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A problem was reported: its list begins anew. */
    siteProblemAdded: true
  }
}
