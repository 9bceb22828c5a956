export {}

declare module '@/platform/pages' {
  interface PageQueries {
    /** A photo of an order's step, to be drawn and written on. */
    'pages/page/watermarkPhoto/sop2.0/waterCamera/picDiyPreview': {
      /** Where it lies, on the phone or on the server. */
      url?: string
      /** By which the queue knows it: marks that were begun are found again. */
      photoId?: string
      orderCode?: string
      pointId?: string
      taskId?: string
      typeId?: string
      typeName?: string
      pageType?: string
      /** "true": the order's photos are checked. */
      aiQualityState?: string
    }
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A photo for the queue, or with the `id` of one that failed: to be sent again. */
    sop_uploadImg: {
      id?: number
      imgPath: string
      orderCode?: string
      pointId?: string
      taskId?: string
      typeId?: string
      typeName?: string
      pageType?: string
      /** The order's photos are checked. */
      aiQualityState?: boolean
      fileSize?: string
    }
    /** A photo of the queue has arrived or failed, or is on its way again. */
    sop_upload_result: void
    /** The number of photos on their way may have changed. */
    update_upload_file_count: void
  }
}
