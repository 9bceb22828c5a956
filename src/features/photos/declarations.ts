export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** The editor for drawing and writing on a photo of an order's step. */
    'pages/page/watermarkPhoto/sop2.0/waterCamera/picDiyPreview': {
      /** The path on the phone, or the URL on the server. */
      url?: string
      /** The photo's id in the upload queue, by which unfinished drawings are found again. */
      photoId?: string
      orderCode?: string
      pointId?: string
      taskId?: string
      typeId?: string
      typeName?: string
      pageType?: string
      /** "true": the order's photos get an AI quality check. */
      aiQualityState?: string
    }
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** Adds a photo to the upload queue; with the `id` of a failed one, sends that again. */
    sop_uploadImg: {
      id?: number
      imgPath: string
      orderCode?: string
      pointId?: string
      taskId?: string
      typeId?: string
      typeName?: string
      pageType?: string
      /** Whether the order's photos get an AI quality check. */
      aiQualityState?: boolean
      fileSize?: string
    }
    /** A photo was sent, has failed, or is sent again. */
    sop_upload_result: void
    /** The number of photos that wait for their upload may have changed. */
    update_upload_file_count: void
  }
}
