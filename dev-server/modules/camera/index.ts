/*
 * Answers the requests of the watermark camera: its templates, a user's frequent texts, and the
 * photos that belong to no order. The handlers find the record, check what the user may do and
 * refuse or change it, while `./templates` and `./photos` hold the rules for versions, visibility
 * and grouping. An id from the app needn't be that of a stored template, so several handlers
 * resolve it with `meant`. Whatever template was saved or applied is then passed to `use`.
 */
import { managesEngineers } from '../../who'
import {
  getWaterMarkLastPhoto,
  waterMarkPhotoSave,
  deleteWmTemplate,
  getCommonWmTemplateList,
  getLastLogInfo,
  getLastWmTemplate,
  getMyWmTemplateList,
  getTeamWmTemplateList,
  getWatermarkSelectList,
  getWmTemplateContentEnums,
  insertWmTemplate,
  insertWmTemplateApplyLog,
  removeWatermarkSelect,
  saveWatermarkSelect,
  updateWmTemplate,
  waterMarkPhotoDdeletePhoto,
  waterMarkPhotoPhotoCount,
  waterMarkPhotoQueryPage,
  waterMarkPhotoSearchParams,
  waterMarkPhotoUpdateRemark,
} from '../../../src/api/camera'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { storedFiles } from '../files'
import { findPhotos, keepPhoto, photoGroups, photosFor, shownPhoto, takenAt } from './photos'
import {
  changeTemplate,
  countOn,
  isTeams,
  keepTemplate,
  lastTemplate,
  maySee,
  meant,
  ownVersion,
  shown,
  type StoredTemplate,
  templates,
  use,
  versionOfPhotos,
} from './templates'
import './logs'
import './seed'

// ---- Templates ----

const list = (which: (one: StoredTemplate) => boolean, data: { templateName?: string }) => {
  const name = (data.templateName ?? '').trim()
  const found = templates.filter((one) => which(one) && one.templateName.includes(name))
  return page(found.sort((a, b) => b.time - a.time).map(shown), data)
}

on(getCommonWmTemplateList, ({ data }) => list((one) => one.isCommon === 1, data))
// Compared as text, so that both 0 and '0' count as deleted.
on(getMyWmTemplateList, ({ data, user }) =>
  list((one) => one.owner === user.id && String(one.dataState) !== '0', data),
)
on(getTeamWmTemplateList, ({ data, user }) => list((one) => isTeams(one, user), data))
on(getLastWmTemplate, ({ user }) => shown(lastTemplate(user)))

on(insertWmTemplate, ({ data, user, role }) => {
  // May be missing or belong to somebody else; the owner is compared before it is marked as
  // shared.
  const own = templates.get(data.id)
  if (data.isShare === 1) {
    if (!managesEngineers(user, role)) refuse('只有管理员可以设置团队模板')
    // A template that is created for the team isn't in the user's own list.
    if (String(data.dataState) === '0') return keepTemplate(data, user, { isShare: 1, dataState: 0 }).id
    // Sharing one's own template only marks it, without a copy.
    if (own?.owner !== user.id) refuse('只能共享自己的水印模板')
    own.isShare = 1
    return own.id
  }
  // An id that isn't stored but that `meant` can resolve changes the template it stands for. With
  // a stored id, or one that leads nowhere, `ownVersion` provides the template.
  const known = !own && data.id && meant(data.id, user)
  const template = known ? changeTemplate(data, user) : ownVersion(data, user)
  use(template, user)
  return template.id
})

on(updateWmTemplate, ({ data, user }) => use(changeTemplate(data, user), user))

on(deleteWmTemplate, ({ data, user, role }) => {
  const template = templates.get(data.id)
  if (!template || !maySee(template, user)) refuse('水印模板不存在')
  // With `isShare` the request only withdraws the template from the team. The early return leaves
  // `dataState` alone, so it isn't deleted for its owner.
  if (data.isShare !== undefined) {
    if (!managesEngineers(user, role) && template.owner !== user.id) refuse('只有管理员可以取消团队共享')
    template.isShare = 0
    return
  }
  if (template.owner !== user.id) refuse('只能删除自己的水印模板')
  // Deleting only marks the template. The record stays in the store, and the user's own list skips
  // it.
  template.dataState = 0
})

on(insertWmTemplateApplyLog, ({ data, user }) => {
  const template = templates.get(data.templateId) ?? meant(data.templateId, user)
  // An unknown template, or one that the user may not see, is passed over without a refusal.
  if (template && maySee(template, user)) use(template, user)
})

on(getWmTemplateContentEnums, () => ['施工内容', '工作汇报', '验收人', '负责人', '备注', '设备编号'])

// ---- Frequent texts of a user ----

const options = collection<{ id: string; userId: string; content: string }>('watermarkOptions')
const optionsOf = (user: User) => options.filter((one) => one.userId === user.id)

on(getWatermarkSelectList, ({ user }) => optionsOf(user).map(({ id, content }) => ({ id, content })))

on(saveWatermarkSelect, ({ data, user }) => {
  // The set grows in the loop, so a text that occurs twice in one request is added once. Texts are
  // trimmed and cut to ten characters before the comparison, so longer ones with the same
  // beginning count as equal.
  const known = new Set(optionsOf(user).map((one) => one.content))
  for (const text of Array.isArray(data) ? data : []) {
    const content = String(text).trim().slice(0, 10)
    if (!content || known.has(content)) continue
    known.add(content)
    options.add({ userId: user.id, content } as never)
  }
})

on(removeWatermarkSelect, ({ tail, user }) => {
  // The id of another user's text is ignored without an error.
  if (options.get(tail)?.userId === user.id) options.remove(tail)
})

// ---- Photos without an order ----

on(waterMarkPhotoSave, ({ data, user }) => {
  // Comes before any change, so a refused photo leaves neither a template nor a count behind.
  if (!storedFiles.get(data.photoCode)) refuse('照片文件不存在，请重新上传')
  // A template that is sent along takes precedence over `templateId`.
  const fresh = data.insertWmTemplate && versionOfPhotos(data.insertWmTemplate, user)
  const template = fresh ?? meant(data.templateId, user)
  // Only the user's own template takes over the values of the photo; one of the maker or a
  // colleague stays as it is. The time goes along because photos can arrive late and out of order.
  if (template?.owner === user.id) countOn(template, data.wmTemplateContentDetailPOS, takenAt(data))
  if (template && maySee(template, user)) use(template, user)
  keepPhoto(data, template?.id ?? '', user)
  // An id is returned only if the app sent a template, so that it learns under which id that one
  // is stored.
  return fresh?.id ?? null
})

on(getWaterMarkLastPhoto, ({ user }) => {
  // Relies on `photosFor` giving the latest group first, and on the latest photo being at the end
  // of its group.
  const [last] = photosFor(user)
  return last?.photoCodeList.at(-1) ?? null
})

on(getLastLogInfo, ({ data, user }) => {
  // Groups are saved with the id of the stored template, so the app's id has to be resolved before
  // the comparison.
  const templateId = meant(data.templateId, user)?.id
  const last = photosFor(user).find((one) => one.templateId === templateId)
  return { remark: last?.remark ?? '' }
})

on(waterMarkPhotoQueryPage, ({ data, user }) => page(findPhotos(user, data).map(shownPhoto), data))

on(waterMarkPhotoPhotoCount, ({ data, user }) => {
  const found = findPhotos(user, data)
  // Empty names are dropped first, so photos without a project don't count as one more project.
  const different = (values: string[]) => new Set(values.filter(Boolean)).size
  return {
    photoNum: found.reduce((sum, one) => sum + one.photoCodeList.length, 0),
    waterMarkNum: different(found.map((one) => one.templateName)),
    projectNum: different(found.map((one) => one.projectName)),
    areaNum: different(found.map((one) => one.locationAddr)),
  }
})

on(waterMarkPhotoSearchParams, ({ data, user }) => {
  const found = findPhotos(user, data)
  const names = (values: string[]) => [...new Set(values.filter(Boolean))]
  return {
    templateNameList: names(found.map((one) => one.templateName)),
    projectNameList: names(found.map((one) => one.projectName)),
  }
})

on(waterMarkPhotoUpdateRemark, ({ data, user }) => {
  // The search covers only the user's own photos, so another user's id is refused like an unknown
  // one.
  const group = photosFor(user).find((one) => one.id === String(data.id)) ?? refuse('照片不存在')
  group.remark = String(data.remark ?? '').slice(0, 200)
})

on(waterMarkPhotoDdeletePhoto, ({ data, user }) => {
  const group = photosFor(user).find((one) => one.photoCodeList.includes(data.photoCode))
  if (!group) refuse('照片不存在或已删除')
  group.photoCodeList = group.photoCodeList.filter((code) => code !== data.photoCode)
  // An empty group must go: if it were the latest, `getWaterMarkLastPhoto` would answer null
  // although older photos exist.
  if (!group.photoCodeList.length) photoGroups.remove(group.id)
})
