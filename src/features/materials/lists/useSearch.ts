import { ref } from 'vue'
import { open, type Page } from '@/platform/pages'
import type { SearchFlag } from '../declarations'

/** The keyword that filters a list. The user enters it on the search page. */
export function useSearch(
  page: Pick<Page, 'on'>,
  searchFlag: SearchFlag,
  placeholder: string,
  search: () => void,
) {
  const word = ref('')
  function find(text: string) {
    word.value = text.trim()
    search()
  }
  page.on(searchFlag, find)
  const ask = () =>
    open('pages/page/suborder/materialManage/materialSearch', {
      placeholder,
      searchData: word.value,
      searchFlag,
    })
  return { word, find, ask }
}
