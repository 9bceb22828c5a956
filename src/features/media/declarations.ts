/** What the pages that show a document are handed. */
export interface PreviewedFile {
  title: string
  url: string
}

/** What the page that shows an attachment on Android is handed. */
export interface ViewedFile {
  title: string
  /** The address, with the file's ending behind it. */
  fileSrc: string
  attacheUrl?: string
  isFileDown?: boolean
}

declare module '@/platform/events' {
  interface AppEvents {
    filePreviewDatazr: PreviewedFile
  }
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/common/videoPlay': { url: string; name?: string }
  }

  interface ChannelMessages {
    /** To the page that shows an attachment; to the page of an explanation, its HTML. */
    dataFun: { data: ViewedFile | string }
    filePreviewDatazr: PreviewedFile
    /** To the page that shows a web page. */
    zrwebview: { url: string; title: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Address of a file → where this phone keeps it. */
    IMFileStorageMap: Record<string, string>
  }
}
