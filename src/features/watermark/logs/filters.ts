/*
 * Holds the filter state for a list of logs or photos, and turns it into request parameters,
 * labels and a cache key. The computed lists and labels follow the reactive period and choices,
 * while the key and the parameters are built from the current values at each call. For an album,
 * loadOptions has to be called again after the period has changed, because nothing here watches
 * it.
 */
import { computed, reactive, ref } from 'vue'
import { waterMarkPhotoSearchParams } from '@/api/camera'
import type { LogEngineer } from '@/api/records/camera'
import { lastDays, usePeriod } from '@/lib/day'

/** "work": the engineers' logs; "album": the user's photos without an order. */
export type Statistics = 'work' | 'album'

/**
 * An empty value means no restriction, and `filtered` relies on it being falsy.
 */
interface Option {
  value: string
  label: string
}
const logTypes: Option[] = [
  { value: '', label: '全部类型' },
  { value: '1', label: '服务单日志' },
  { value: '2', label: '水印相机' },
]

/** The filters for a list of logs or photos. */
export function useFilters(type: Statistics) {
  const period = usePeriod(() => lastDays(7))
  const chosen = reactive({
    engineer: undefined as LogEngineer | undefined,
    logType: '',
    templateName: '',
    projectName: '',
  })
  const watermarks = ref<Option[]>([{ value: '', label: '全部水印' }])
  const projects = ref<Option[]>([{ value: '', label: '全部项目' }])

  // A missing day stays falsy instead of becoming a text such as " 00:00:00". The last day counts
  // in full, up to 23:59:59.
  const times = () => ({
    startTime: period.days[0] && `${period.days[0]} 00:00:00`,
    endTime: period.days[1] && `${period.days[1]} 23:59:59`,
  })

  /** Loads the names for the current period. If the chosen one isn't among them, its filter is removed. */
  async function loadOptions() {
    if (type !== 'album') return
    const asked = period.days
    const reply = await waterMarkPhotoSearchParams(times(), { quiet: true }).catch(() => undefined)
    // A failed request, or a reply for a period that was replaced meanwhile, leaves options and
    // choices as they are. The comparison is by identity, so it notices a new array but not a
    // change within the old one.
    if (!reply?.ok || asked !== period.days) return
    const { templateNameList, projectNameList } = reply.data ?? {}
    const named = (all: string, names: string[] = []) => [
      { value: '', label: all },
      ...names.map((name) => ({ value: name, label: name })),
    ]
    watermarks.value = named('全部水印', templateNameList)
    projects.value = named('全部项目', projectNameList)
    // The empty value is the first option, so an unset filter passes this check.
    if (!watermarks.value.some(({ value }) => value === chosen.templateName)) chosen.templateName = ''
    if (!projects.value.some(({ value }) => value === chosen.projectName)) chosen.projectName = ''
  }

  function clear() {
    period.reset()
    Object.assign(chosen, { engineer: undefined, logType: '', templateName: '', projectName: '' })
  }

  const labelOf = (options: Option[], value: string) =>
    options.find((one) => one.value === value)?.label ?? options[0]!.label
  // Number drops the leading zeros, so 2026-08-05 is shown as 8月5日. An empty first day becomes 0
  // and counts as all time.
  const periodLabel = computed(() => {
    const [first, last] = period.days.map((one) => one.split('-').map(Number))
    return first?.[0] ? `${first[1]}月${first[2]}日-${last![1]}月${last![2]}日` : '全部时间'
  })

  /** The filters with their titles and options. */
  const lists = computed(() =>
    type === 'work'
      ? [{ key: 'logType' as const, title: '日志类型', options: logTypes }]
      : [
          { key: 'templateName' as const, title: '水印', options: watermarks.value },
          { key: 'projectName' as const, title: '项目', options: projects.value },
        ],
  )

  return {
    period,
    periodLabel,
    chosen,
    lists,
    labelOf,
    loadOptions,
    clear,
    /** The cache key. The last seven days have the same key every day. */
    key: () =>
      [
        type,
        period.isUsual ? 'week' : period.days,
        ...Object.values(chosen).map((one) => (typeof one === 'object' ? one.engineerId : one)),
      ].join(' '),
    filtered: computed(
      () => !!chosen.engineer || !!chosen.logType || !!chosen.templateName || !!chosen.projectName,
    ),
    ofLogs: () => ({ logType: chosen.logType, ...times(), engineerId: chosen.engineer?.engineerId ?? '' }),
    ofPhotos: () => ({ ...times(), templateName: chosen.templateName, projectName: chosen.projectName }),
  }
}
export type Filters = ReturnType<typeof useFilters>
