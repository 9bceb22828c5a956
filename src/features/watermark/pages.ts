/*
 * Maps the paths of the watermark and log pages to functions that import their components. A
 * component is loaded when its function is called, not when this map is read.
 */
import type { Pages } from '@/platform/pages'

/**
 * The paths can't be derived from the component files: logStatisDetail, for instance, opens
 * LogInfo.vue. So renaming a component changes its import here but not its key. `satisfies` checks
 * the map against Pages and still keeps the exact paths in its type.
 */
export default {
  'pages/page/watermarkPhoto/watermarkSetOfwork/watermarkSetOfwork': () => import('./pages/OldSettings.vue'),
  'pages/page/watermarkPhoto/watermarkTemplate/watermarkTemplate': () => import('./pages/TemplatePage.vue'),
  'pages/page/watermarkPhoto/createTemplate/createTemplate': () => import('./pages/CreateTemplate.vue'),
  'pages/page/watermarkPhoto/creatTitleTxt/creatTitleTxt': () => import('./pages/TitleText.vue'),
  'pages/page/watermarkPhoto/creatTitleTxt/setbackColor': () => import('./pages/BackColour.vue'),
  'pages/page/watermarkPhoto/addzwTitle/addzwTitle': () => import('./pages/AddLines.vue'),
  'pages/page/watermarkPhoto/albumPreView/albumPreView': () => import('./pages/AlbumPreview.vue'),
  'pages/page/workspace/logStatistics/logStatistics': () => import('./pages/LogStatistics.vue'),
  'pages/page/workspace/logStatistics/logStatisSearch': () => import('./pages/LogSearch.vue'),
  'pages/page/workspace/logStatistics/logStatisDetail': () => import('./pages/LogInfo.vue'),
  'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera': () => import('./pages/WaterCamera.vue'),
  'pages/page/watermarkPhoto/sop2.0/waterCamera/picDiyPreview': () => import('./pages/PhotoEditor.vue'),
  'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCameraGuide': () =>
    import('./pages/WaterCameraGuide.vue'),
} satisfies Pages
