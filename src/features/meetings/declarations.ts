export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** "join": by a number that somebody has told; else a new one. */
    'pages/page/workspace/videoMeeting/initiateMeeting': { model?: 'join' }
  }
}
