import type { WmTemplate } from '@/api/records/camera'
import type { OldMark } from './editor/oldMark'
import type { Unsent } from './own'
import type { WaterInfo } from './record'
import type { CameraStep, Jump, NamedPoint } from './steps'

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera': {
      /** The order whose steps are photographed; without one, photos go into the user's album. */
      orderCode?: string
      workOrderCode?: string
      /** The step to begin with: its place in the list that the opener sends. */
      index?: string
      /** "true": leaving goes back past the work desk. */
      fromDesk?: string
      /** "true": the first photo goes back to the opener, and the camera closes. */
      openPicReturn?: string
      openType?: string
      /** Where the user had gone on within the camera. */
      point?: NamedPoint
    }
    /** "work": the engineers' logs; else the user's album. */
    'pages/page/workspace/logStatistics/logStatistics': { type?: string }
    'pages/page/workspace/logStatistics/logStatisSearch': { type?: string }
    /** A log, and the filters of the list in which it stands. */
    'pages/page/workspace/logStatistics/logStatisDetail': {
      id: string
      logType?: string
      startTime?: string
      endTime?: string
      engineerId?: string
      keyword?: string
    }
    /** "0": a new template, from a tab of the library (2: for the team); "1": changes the one of this id. */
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
    /** The ground of the title (1) or of the lines (2). */
    'pages/page/watermarkPhoto/creatTitleTxt/setbackColor': { type: string; color?: string }
    /** A record of the album, and which of its photos was tapped. */
    'pages/page/watermarkPhoto/albumPreView/albumPreView': { id: string; index?: string }
  }

  interface PageResults {
    /** With `openPicReturn`: the local path of the photo. */
    'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera': string
  }

  interface ChannelMessages {
    /** To the camera: the opener's whole list of steps, of which it takes those with photos. */
    sendSopDataFromWorkDesk: {
      sopData: CameraStep[]
      /** The order's photos are checked. */
      aiQualityState?: boolean
      /** When the opener asked the server for the steps. */
      since?: number
    }
    /** From the camera: the user chose a step without photos; its place in the list, -1 for none. */
    acceptDataFromWaterCamera: { jumpIndex: number }
    /** From the camera's guide, once it was seen or skipped. */
    acceptDataFromOpenedPage: { data: string }
    /** From the overview of tasks: where the user wants to go. */
    jumpToAppointPage: Jump
    /** To the editor of templates: the one that is to be changed. */
    editTemplateModel: { data: WmTemplate }
    /** To the older settings: the description of a watermark that its keeper wants back as it is then. */
    postMarkData: { data: OldMark; openType: 0 | 1 }
    /** From the camera: the local path of the photo that the opener asked for. */
    picReturn: string
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The camera has gone on to another step, by its place in the opener's list, or to another point. */
    waterCameraAt: { orderCode: string; index: number; point?: NamedPoint }
    /** A template that began on this phone is on the server, under an id of its own. */
    waterTemplateKept: { from: string; to: string }
    /** The editor has made a template or changed one. */
    waterTemplateSaved: WmTemplate
    /** From the editor's own pages, which go back with it. */
    update_tp_Title_data: { titleWords: string; titleWordsSize: number; titleWordsColour: string }
    update_tp_titleBackColor_data: { color: string; index: number }
    update_tp_zwBackColor_data: { color: string; index: number }
    update_tp_zwTitle_data: { name: string; dataType: number; dataKey: string }[]
    /** The older settings are being left: their keeper opens the camera again. */
    markSOPReopenCamera: void
    /** A photo without an order has arrived. */
    waterPhotoKept: { attachCode: string }
    /** The album has changed a photo's remark. */
    waterRemarkUpdated: { id: string; remark: string; was: string }
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The watermark of the order that is open. */
    sop_water_info: Partial<WaterInfo>
    /** How the user last set size and opacity, for every order. */
    sop_water_slider: Pick<WaterInfo, 'sliderSize' | 'sliderWidth' | 'waterOpacity'>
    /** Where he last dragged the watermark. */
    sop_water_pos: { waterX: number; waterY: number }
    /** JSON text: the watermark that the user applied last, for a camera without a network. */
    lastWaterMark: string
    /** What the server hasn't heard yet of the user's own templates. */
    waterUnsent: Unsent
    /** 1: photos without an order are his alone; else his administrator sees them, too. */
    sop_synchronous: 0 | 1
    /** The user has closed the instructions that lie over the camera's picture. */
    preShow: boolean
    /** "true": the camera's guide was seen. */
    waterCameraGuide: string
  }
}
