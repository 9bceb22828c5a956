export {}

declare module '@/platform/events' {
  interface AppEvents {
    /** A photo for the queue, or with the `id` of one that failed: to be sent again. */
    sop_uploadImg: {
      id?: number
      imgPath: string
      orderCode?: string
      taskId?: string
      typeId?: string
      typeName?: string
      pageType?: string
      fileSize?: string
    }
    /** A photo of the queue has arrived or failed, or is on its way again. */
    sop_upload_result: void
    /** The number of photos on their way may have changed. */
    update_upload_file_count: void
  }
}
