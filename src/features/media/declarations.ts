/** What the pages that show a document are handed. */
export interface PreviewedFile {
  title: string
  url: string
  /** false: the user may look at it, but not save it. */
  saves?: boolean
}

/** What the page that shows an attachment on Android is handed. */
export interface ViewedFile {
  title: string
  /** The address, at times with the file's ending behind it. */
  fileSrc: string
  /** The address itself. */
  attacheUrl?: string
  /** An acceptance sheet that waits for its signatures. */
  isFileDown?: boolean
  saves?: boolean
  type?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** To a document page that has just been opened. Its own line would outlive a reload, too. */
    filePreviewDatazr: PreviewedFile
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/common/fileView': { name?: string; url?: string }
    'pages/common/prePdfAndroid': { name?: string; url?: string }
    'pages/page/personal/personalInfo/testCom': { urlFile?: string }
    /** A film of a server or of this phone. */
    'pages/page/ecologicalCommunity/previewVideo': { url?: string; cover?: string }
    'pages/common/videoPlay': { url: string; name?: string }
  }

  interface ChannelMessages {
    /** To the page that shows an attachment; to the page of an explanation, its HTML. */
    dataFun: { data: ViewedFile | string }
    filePreviewDatazr: PreviewedFile
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Address of a file → where this phone keeps it. */
    IMFileStorageMap: Record<string, string>
    /** Where a film lies that the user of this id has made, and neither used nor given up yet. */
    [unusedFilm: `unusedFilm ${string}`]: string
    /** "FWRYIMGagree": the user lets a near photo of himself be used. */
    FWRYIMGprivacy: string
  }
}
