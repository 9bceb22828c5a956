/*
 * Keeps what the app reports about its use, and the settings of each user. Page views, activities
 * and uses of permissions are appended or counted without a login, while reading them back or
 * changing a setting needs one. Uses of permissions belong to a device, but settings to a user.
 * The setting for notifications is also consulted by the push module, through the check that is
 * registered with it here.
 */
import {
  setAppPv,
  addLimitRecord,
  getLimitCount,
  getRecordList,
  getToggleMessage,
  reportActiveLog,
  setToggleMessage,
  getPowerState,
  setPowerState,
} from '../../../src/api/accounts'
import { now } from '../../clock'
import { on, page } from '../../on'
import { silenced } from '../../push'
import { collection } from '../../store'

// ---- Usage statistics of the app ----

/** The number of views of a page on one day. */
const pageViews = collection<{ id: string; page: string; day: string; count: number }>('pageViews')

on(
  setAppPv,
  ({ data }) => {
    // The day is that of UTC, so a view at 07:00 in China still counts for the day before.
    const day = new Date(now()).toISOString().slice(0, 10)
    // Only the first 200 characters identify a page, so longer addresses that differ after them
    // share one counter.
    const id = `${day} ${String(data.page).slice(0, 200)}`
    const views = pageViews.get(id) ?? pageViews.add({ id, page: String(data.page), day, count: 0 })
    views.count++
  },
  { visitors: true },
)

interface Activity {
  id: string
  userAccount: string
  saveType: string
  useKey: string
  logTime: string
}

const activities = collection<Activity>('activities')

/** Also accepted right after a logout. The same record may come twice. */
on(
  reportActiveLog,
  ({ data }) => {
    const { userAccount, saveType, useKey, logTime } = data
    // The id is made of the key and the type, so a record that is sent again gets the same id.
    activities.add({ id: `${useKey} ${saveType}`, userAccount, saveType, useKey, logTime })
  },
  { visitors: true },
)

/** One use of a permission: "10" camera, "20" location, "30" album. */
interface AccessRecord {
  id: string
  powerAccessType: string
  callerName: string
  /** "1" allowed, "0" refused. */
  callResult: string
  deviceId: string
  createTime: number
}

const accessRecords = collection<AccessRecord>('accessRecords')

on(
  addLimitRecord,
  ({ data }) => {
    // Copies just these four fields. The time comes from the server's clock, whatever the app
    // sends.
    const { powerAccessType, callerName, callResult, deviceId } = data as AccessRecord
    accessRecords.add({
      powerAccessType,
      callerName,
      callResult,
      deviceId,
      createTime: now(),
    } as AccessRecord)
  },
  {
    visitors: true,
  },
)

const accessesOf = (deviceId: unknown) => accessRecords.filter((one) => one.deviceId === deviceId)

// Lists all three permissions, also those with a count of 0.
on(getLimitCount, ({ data }) =>
  ['10', '20', '30'].map((powerAccessType) => ({
    powerAccessType,
    count: accessesOf(data.deviceId).filter((one) => one.powerAccessType === powerAccessType).length,
  })),
)

on(getRecordList, ({ data }) => {
  const found = accessesOf(data.deviceId).filter(
    (one) => one.powerAccessType === String(data.powerAccessType),
  )
  // Reversed before it is cut into pages, so that the first page has the latest records.
  return page(found.reverse(), data)
})

// ---- Settings ----

/** The users' settings; "message" is the one for notifications. */
const switches = collection<{ id: string; on: boolean }>('switches')
/** The community may record what the user looks at. */
export const LOOKED_AT = '14'
export const setSwitch = (userId: string, code: string, on: boolean): void =>
  void switches.add({ id: `${userId} ${code}`, on })

// A setting that was never made counts as off.
on(getPowerState, ({ data, user }) => switches.get(`${user.id} ${data.powerCode}`)?.on ?? false)
on(setPowerState, ({ data, user }) => {
  setSwitch(user.id, String(data.powerCode), String(data.powerState) === '1')
  return true
})

/**
 * Notifications work the other way round: only an explicit "off" silences them, so a user without
 * an entry still gets them.
 */
const isSilent = (userId: string) => switches.get(`${userId} message`)?.on === false
silenced.push(isSilent)

on(getToggleMessage, ({ user }) => (isSilent(user.id) ? 0 : 1))
on(setToggleMessage, ({ data, user }) => {
  switches.add({ id: `${user.id} message`, on: String(data.toggleState) === '1' })
})
