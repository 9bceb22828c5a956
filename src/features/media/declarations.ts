/** The data for the pages that show a document. */
export interface PreviewedFile {
  title: string
  url: string
  /** false: the user can read it, but not save it. */
  saves?: boolean
}

/** The data for the page that shows an attachment on Android. */
export interface ViewedFile {
  title: string
  /** The address, sometimes followed by the file's extension. */
  fileSrc: string
  /** The address without an extension. */
  attacheUrl?: string
  /** An acceptance bill that still has to be signed. */
  isFileDown?: boolean
  saves?: boolean
  type?: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /**
     * The document for a page that has just been opened. The page's own channel is the better way, since it also works
     * after a reload.
     */
    filePreviewDatazr: PreviewedFile
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/common/fileView': { name?: string; url?: string }
    'pages/common/prePdfAndroid': { name?: string; url?: string }
    'pages/page/personal/personalInfo/testCom': { urlFile?: string }
    /** Plays a video from a server or from this phone. */
    'pages/page/ecologicalCommunity/previewVideo': { url?: string; cover?: string }
    'pages/common/videoPlay': { url: string; name?: string }
  }

  interface ChannelMessages {
    /** To the page that shows an attachment: its data; to the page of an explanation: the HTML. */
    dataFun: { data: ViewedFile | string }
    filePreviewDatazr: PreviewedFile
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The paths of downloaded files on this phone, by their addresses. */
    IMFileStorageMap: Record<string, string>
    /** The path of a video that this user has recorded, but neither used nor discarded yet. */
    [unusedFilm: `unusedFilm ${string}`]: string
    /** "FWRYIMGagree": the user has agreed to the use of a close-up photo. */
    FWRYIMGprivacy: string
  }
}
