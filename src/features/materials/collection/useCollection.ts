import { computed, watch } from 'vue'
import { getAppCollectionInfo, getWaitCollectionProductList, submitCollection } from '@/api/materials'
import { AUDIT, type CollectedProduct } from '@/api/records/material'
import type { ScannedProduct } from '@/api/records/product'
import { dropFile, sendFiles, type OwnFile } from '@/features/media'
import { session, useDraft } from '@/session'
import { useLoadOrCached } from '@/session/cache'
import { sendPicture } from '../picture'
import { isDevice, keyOf, mostOf, withModels } from './rows'

interface Listed {
  rows: CollectedProduct[]
  photos: Record<string, OwnFile[]>
}

/** The products with their numbers, as a text to compare. */
const amountsIn = (rows: CollectedProduct[] | null) =>
  (rows ?? [])
    .filter(({ thisCount }) => thisCount)
    .map((row) => `${keyOf(row)} ${row.thisCount}`)
    .sort()
    .join()

/**
 * A collection of products with the user's draft of changes. `judged`: the manager of the warehouse reads it, so
 * nothing can be changed.
 */
export function useCollection(collectionId: string, judged = false) {
  const info = useLoadOrCached(
    () => `materialCollection ${collectionId}`,
    () => getAppCollectionInfo({ collectionId }),
  )
  /** The products that are available now, by groups. */
  const groups = useLoadOrCached(
    () => `materialProducts ${collectionId}`,
    () => getWaitCollectionProductList({ collectionId }, { quiet: true }),
    { now: false },
  )
  const draft = useDraft(
    'materialCollection',
    collectionId,
    {
      /** The time of the last submission when the draft was begun. */
      since: 0,
      rows: null as CollectedProduct[] | null,
      /** By material number. */
      photos: {} as Record<string, OwnFile[]>,
      /** The selection in the open list of models. */
      ticked: null as string[] | null,
      /** What the user had listed when a colleague submitted the collection. */
      held: null as Listed | null,
    },
    { stands: 'first' },
  )
  const mine = draft.content

  const isOpen = computed(() => !judged && info.data?.auditState === AUDIT.open)
  const canEdit = computed(() => isOpen.value || (!judged && info.data?.auditState === AUDIT.rejected))
  const rows = computed(() => (canEdit.value && mine.rows) || info.data?.detailList || [])

  function forget() {
    Object.values(mine.photos).flat().forEach(dropFile)
    draft.done()
    Object.assign(mine, { since: 0, rows: null, photos: {}, ticked: null })
  }
  function hold(rows: CollectedProduct[]) {
    const { photos } = mine
    Object.assign(mine, { since: 0, rows: null, photos: {}, ticked: null, held: { rows, photos } })
  }
  function dropHeld() {
    Object.values(mine.held?.photos ?? {})
      .flat()
      .forEach(dropFile)
    mine.held = null
  }
  watch(
    () => info.data,
    (data) => {
      if (!data) return
      // There is a newer submission, by the user himself without getting an answer, or by a colleague. Then nobody but
      // the user knows what he has taken.
      if (mine.rows && data.submitTime > mine.since) {
        const isOwn = draft.tried.some(({ rows }) => amountsIn(rows) === amountsIn(data.detailList))
        if (!isOwn && amountsIn(mine.rows)) hold(mine.rows)
        else forget()
      }
      if (canEdit.value) void groups.load()
    },
    { immediate: true },
  )

  /** The rows of the draft. At the first change they are copied from the server's. */
  function own(): CollectedProduct[] {
    if (!mine.rows) {
      mine.since = info.data!.submitTime
      mine.rows = info.data!.detailList.map((row) => ({ ...row }))
    }
    return mine.rows
  }

  const models = computed(() => groups.data?.flatMap(({ modelList }) => modelList))
  const freeOf = (row: CollectedProduct) =>
    models.value
      ? (models.value.find(({ materialNo }) => materialNo === row.materialNo)?.canCollectionCount ?? 0)
      : row.canCollectionCount
  const most = (row: CollectedProduct) => mostOf(row, rows.value, freeOf(row))

  /**
   * Limits the count to the available number. If that has become smaller, the old count stays until the user lowers it.
   */
  function setCount(row: CollectedProduct, typed: number) {
    const count = Math.min(typed, Math.max(most(row), row.thisCount))
    if (count !== row.thisCount) own().find((one) => keyOf(one) === keyOf(row))!.thisCount = count
  }
  function choose(ticked: string[]) {
    own()
    mine.rows = withModels(mine.rows!, ticked, models.value ?? [])
  }
  function add(scanned: ScannedProduct[]) {
    for (const one of scanned) {
      const { productName, productModel, productSerialNum, materialNo } = one as ScannedProduct &
        CollectedProduct
      if (!productName || !productModel || own().some((row) => row.productSerialNum === productSerialNum))
        continue
      own().push({
        materialNo,
        productName,
        productModel,
        productSerialNum,
        thisCount: 1,
        canCollectionCount: 1,
      })
    }
  }
  function remove(row: CollectedProduct) {
    own()
    mine.rows = mine.rows!.filter((one) => keyOf(one) !== keyOf(row))
  }

  const photosOf = (row: CollectedProduct) => (isDevice(row) ? [] : (mine.photos[row.materialNo] ?? []))

  /** Submits the collection. Answers whether the server has accepted it. */
  async function submit(): Promise<boolean> {
    // Creates the draft even without changes: its time tells later whether a submission without an answer has arrived.
    own()
    const taken = () => rows.value.filter(({ thisCount }) => thisCount > 0)
    if (!(await sendFiles(taken().flatMap(photosOf), sendPicture))) return false
    const { ok } = await draft.send((options) => {
      const detailList = taken().map((row) => ({
        ...row,
        fileId: photosOf(row)[0]?.attachCode || row.fileId,
      }))
      const scanList = detailList.filter(isDevice)
      return submitCollection(
        {
          collectionId,
          engineerId: session.user.id,
          detailList,
          ...(rows.value.some(isDevice) && { scanList }),
        },
        options,
      )
    })
    if (ok) forget()
    else await info.load()
    return ok
  }

  return {
    info,
    groups,
    mine,
    isOpen,
    canEdit,
    rows,
    models,
    most,
    setCount,
    choose,
    add,
    remove,
    photosOf,
    submit,
    dropHeld,
    /** A submission got no answer. */
    waits: () => draft.waits,
  }
}

export type Collection = ReturnType<typeof useCollection>
