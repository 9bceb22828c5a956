export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** "join": joins a meeting by its number; otherwise a new one is started. */
    'pages/page/workspace/videoMeeting/initiateMeeting': { model?: 'join' }
  }
}
