import { insertWmTemplate, insertWmTemplateApplyLog, updateWmTemplate } from '@/api/camera'
import type { WmTemplate } from '@/api/records/camera'
import { newRequestId } from '@/api/request'
import { emit } from '@/platform/events'
import { onReconnect } from '@/platform/http'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import type { WaterInfo } from './record'
import { templateToKeep } from './template'

/** A user's own templates. Changes apply on this phone at once, and are sent to the server later. */
export interface Unsent {
  owner: string
  saves: WmTemplate[]
  /** The id of the template that the user has chosen. */
  used?: string
}

/** The prefix of the temporary ids of templates that were created on this phone. */
const temporaryPrefix = 'new-'
export const isBegun = (id: unknown): boolean => String(id ?? '').startsWith(temporaryPrefix)

/** The same watermark as a template of the user's own, since those of the maker and the team can't be changed. */
export function ownVersion(water: WaterInfo): WaterInfo {
  const isOwn = water.templateId && Number(water.isCommon ?? 0) !== 1 && Number(water.isShare ?? 0) !== 1
  return isOwn ? water : { ...water, templateId: temporaryPrefix + newRequestId(), isCommon: 0, isShare: 0 }
}

const keepLast = (template: WmTemplate) => storage.set('lastWaterMark', JSON.stringify(template))

const waiting = (owner = session.user.id): Unsent =>
  storage.get('waterUnsent')?.find((one) => one.owner === owner) ?? { owner, saves: [] }
function note(unsent: Unsent): void {
  const others = (storage.get('waterUnsent') ?? []).filter(({ owner }) => owner !== unsent.owner)
  const all = unsent.saves.length || unsent.used ? [...others, unsent] : others
  if (all.length) storage.set('waterUnsent', all)
  else storage.remove('waterUnsent')
}

/**
 * Stores the watermark with which the camera starts next time. Its photos tell the server which template is in use, so
 * an earlier choice needn't be sent any more.
 */
export function remember(water: WaterInfo): void {
  keepLast(templateToKeep(water))
  if (waiting().used) note({ ...waiting(), used: undefined })
}

/** Call this when the user has chosen a template in the library. */
export function useTemplate(water: WaterInfo): void {
  keepLast(templateToKeep(water))
  note({ ...waiting(), used: water.templateId })
  void send()
}

/** Call this when the user has changed his template. */
export function saveTemplate(water: WaterInfo): void {
  const template = templateToKeep(water)
  keepLast(template)
  const { saves, ...rest } = waiting()
  note({ ...rest, used: undefined, saves: [...saves.filter(({ id }) => id !== template.id), template] })
  void send()
}

let sending: Promise<void> | undefined
/** Sends the changes that the server doesn't have yet. */
export const send = (): Promise<void> => (sending ??= sendAll().finally(() => (sending = undefined)))

async function sendAll(): Promise<void> {
  try {
    for (let next = waiting(); session.loggedIn && (next.saves.length || next.used); next = waiting()) {
      const { owner, used } = next
      const [template] = next.saves
      if (template) await store(template, owner)
      else {
        await insertWmTemplateApplyLog({ templateId: used! }, { quiet: true })
        if (waiting(owner).used === used) note({ ...waiting(owner), used: undefined })
      }
    }
  } catch (error) {
    console.warn('The watermark waits for the network', error)
  }
}

async function store(template: WmTemplate, owner: string): Promise<void> {
  const reply = isBegun(template.id)
    ? await insertWmTemplate(template, { quiet: true })
    : await updateWmTemplate(template, { quiet: true })
  const { saves, ...rest } = waiting(owner)
  // Removes the template unless the user has changed it again meanwhile. If the server refuses it, it still works on
  // this phone.
  const text = JSON.stringify(template)
  note({ ...rest, saves: saves.filter((one) => JSON.stringify(one) !== text) })
  if (!reply.ok) return console.warn('The server refuses this watermark', reply.message)
  if (isBegun(template.id) && typeof reply.data === 'string') renamed(template.id!, reply.data, owner)
}

/** Replaces the temporary id of a template by the server's. */
export function renamed(from: string, to: string, owner?: string): void {
  const { saves, ...rest } = waiting(owner)
  note({ ...rest, saves: saves.map((one) => (one.id === from ? { ...one, id: to } : one)) })
  const last = JSON.parse(storage.get('lastWaterMark') || 'null') as WmTemplate | null
  if (last?.id === from) keepLast({ ...last, id: to })
  emit('waterTemplateKept', { from, to })
}

onReconnect(() => void send())
