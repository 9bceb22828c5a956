import type { WmTemplate } from '@/api/records/camera'
import type { OldMark } from './editor/oldMark'
import type { Unsent } from './own'
import type { WaterInfo } from './record'
import type { CameraStep, Jump, NamedPoint } from './steps'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera': {
      /** The order whose steps are photographed; without it, photos are stored in the user's album. */
      orderCode?: string
      workOrderCode?: string
      /** The index of the first step, in the list that the opening page sends. */
      index?: string
      /** "true": closing the camera also closes the work desk below it. */
      fromDesk?: string
      /** "true": the camera closes after the first photo, and the page that opened it gets the photo. */
      openPicReturn?: string
      openType?: string
      /** The point to which the user has switched in the camera. */
      point?: NamedPoint
    }
    /** "work": the engineers' logs; by default the user's album. */
    'pages/page/workspace/logStatistics/logStatistics': { type?: string }
    'pages/page/workspace/logStatistics/logStatisSearch': { type?: string }
    /** A log, and the filters of the list that contains it. */
    'pages/page/workspace/logStatistics/logStatisDetail': {
      id: string
      logType?: string
      startTime?: string
      endTime?: string
      engineerId?: string
      keyword?: string
    }
    /** "0": a new template from a tab of the library (2: for the team); "1": changes the template with this id. */
    'pages/page/watermarkPhoto/createTemplate/createTemplate': {
      isEditing?: string
      active?: string
      id?: string
    }
    'pages/page/watermarkPhoto/creatTitleTxt/creatTitleTxt': {
      titleWords?: string
      titleWordsSize?: string
      titleWordsColour?: string
    }
    /** Chooses the background colour of the title (1) or of the lines (2). */
    'pages/page/watermarkPhoto/creatTitleTxt/setbackColor': { type: string; color?: string }
    /** A record of the album, and the index of the photo that was tapped. */
    'pages/page/watermarkPhoto/albumPreView/albumPreView': { id: string; index?: string }
  }

  interface PageResults {
    /** With `openPicReturn`, answers the local path of the photo. */
    'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera': string
  }

  interface ChannelMessages {
    /** For the camera: all steps of the page that opened it. The camera uses those with photos. */
    sendSopDataFromWorkDesk: {
      sopData: CameraStep[]
      /** Whether the order's photos get an AI quality check. */
      aiQualityState?: boolean
      /** The time of the request that loaded the steps. */
      since?: number
    }
    /** From the camera: the user has chosen a step without photos. Its index in the list, or -1. */
    acceptDataFromWaterCamera: { jumpIndex: number }
    /** From the guide to the camera, when the user has finished or skipped it. */
    acceptDataFromOpenedPage: { data: string }
    /** From the overview of tasks: the step that the user has chosen. */
    jumpToAppointPage: Jump
    /** For the editor: the template to change. */
    editTemplateModel: { data: WmTemplate }
    /** For the older settings page: the watermark in the old format, which the page changes in place. */
    postMarkData: { data: OldMark; openType: 0 | 1 }
    /** From the camera: the local path of the photo for the page that opened it. */
    picReturn: string
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The camera shows another step, by its index in the list, or another point. */
    waterCameraAt: { orderCode: string; index: number; point?: NamedPoint }
    /** A template that was created on this phone has got its id from the server. */
    waterTemplateKept: { from: string; to: string }
    /** A template was created or changed in the editor. */
    waterTemplateSaved: WmTemplate
    /** From the page that edits a template's title. */
    update_tp_Title_data: { titleWords: string; titleWordsSize: number; titleWordsColour: string }
    update_tp_titleBackColor_data: { color: string; index: number }
    update_tp_zwBackColor_data: { color: string; index: number }
    update_tp_zwTitle_data: { name: string; dataType: number; dataKey: string }[]
    /** The user leaves the older settings, so the page that opened them opens the camera again. */
    markSOPReopenCamera: void
    /** A photo without an order was uploaded. */
    waterPhotoKept: { attachCode: string }
    /** The remark of a photo was changed in the album. */
    waterRemarkUpdated: { id: string; remark: string; was: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The watermark of the open order. */
    sop_water_info: Partial<WaterInfo>
    /** The user's last choice of size and opacity, for all orders. */
    sop_water_slider: Pick<WaterInfo, 'sliderSize' | 'sliderWidth' | 'waterOpacity'>
    /** The position to which the user has last dragged the watermark. */
    sop_water_pos: { waterX: number; waterY: number }
    /** The user's last watermark as a JSON text, for a camera without a network. */
    lastWaterMark: string
    /** The templates that haven't been sent to the server yet, of each user of this phone. */
    waterUnsent: Unsent[]
    /** 1: only the user sees his photos without an order; otherwise his administrator sees them, too. */
    sop_synchronous: 0 | 1
    /** The user has closed the instructions in the camera. */
    preShow: boolean
    /** "true": the user has seen the guide to the camera. */
    waterCameraGuide: string
  }
}
