import { endpoint } from './endpoint'
import { EVENT_URL } from './env'
import type { MeetingInfo, NewMeeting } from './records/call'
import type {
  AccountCheck,
  CallUser,
  ChatOrder,
  ChatOrderKeys,
  DutyDesk,
  Favorite,
  FavoriteGroup,
  FileRights,
  ForwardedMessages,
  HistoryHit,
  HistoryRequest,
  LocateRequest,
  Located,
  NewTeamNotice,
  NewTodo,
  Phonebook,
  ProjectConversations,
  ProjectEntry,
  RichTextInfo,
  Staff,
  Subset,
  TeamInvitation,
  TeamNotice,
  TodoMessage,
} from './records/contact'
import type { ConversationGroup } from './records/im'
import type { Rows } from './records/page'

/** The server's account check */
export const checkAccount = /* @__PURE__ */ endpoint<AccountCheck, { userAccount: string }>(
  'POST',
  EVENT_URL + '/mobile-im/base/check',
  'code',
)
/** Registers the user's IM account on the app's server */
export const registerAccount = /* @__PURE__ */ endpoint<
  { account_id: string; token: string },
  { userAccount: string; userType: string }
>('POST', EVENT_URL + '/mobile-im/base/register', 'code')
/** No screen calls it */
export const queryUserLoginStatus = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-im/base/login-status',
  'any',
)
/** Posts one user-action record */
export const recordStatistics = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-im/base/action-record',
  'any',
)
/** Asks the server to remind the person to turn on chat */
export const registerNotice = /* @__PURE__ */ endpoint<void, { userAccount: string; notesName: string }>(
  'POST',
  EVENT_URL + '/mobile-im/base/register-notice',
  'code',
)
/** Lists the matching people as staff records */
export const queryOfIM = /* @__PURE__ */ endpoint<Located, LocateRequest>(
  'POST',
  EVENT_URL + '/mobile-im/query/locate',
  'code',
)
/** The IM directory search */
export const querySearchLocate = /* @__PURE__ */ endpoint<Located, LocateRequest>(
  'POST',
  EVENT_URL + '/mobile-im/query/locate',
  'any',
)
/** The person's staff record */
export const queryStaff = /* @__PURE__ */ endpoint<Staff, { accountId: string; loginAccount?: string }>(
  'GET',
  EVENT_URL + '/mobile-im/query/staff',
  'code',
)
/** The address book */
export const queryPhonebook = /* @__PURE__ */ endpoint<
  Phonebook,
  { queryType: '0' | '1' | '2'; friendType: string; accountId: string }
>('POST', EVENT_URL + '/mobile-im/query/phonebook', 'any')
/** Searches the user's projects */
export const querySearchProject = /* @__PURE__ */ endpoint<
  Rows<ProjectEntry>,
  {
    keyword: string
    sourceType?: string
    accountId?: string
    projectStateList?: string[]
    pageNum?: number
    pageSize?: number
  }
>('POST', EVENT_URL + '/mobile-im/query/project', 'code')
/** Whether the order of a card opens the work-order or the service-order detail */
export const queryServiceOrder = /* @__PURE__ */ endpoint<ChatOrderKeys, { taskNo: string }>(
  'POST',
  EVENT_URL + '/mobile-im/query/service-order',
  'code',
)
/** True when the user may open that account's personal card */
export const checkMutualClick = /* @__PURE__ */ endpoint<boolean, { accountId: string }>(
  'GET',
  EVENT_URL + '/mobile-im/query/check-mutualClick',
  'code',
)
/** The orders that the server relates to the chat */
export const queryWork = /* @__PURE__ */ endpoint<
  Rows<ChatOrder>,
  {
    queryType: string
    keyword: string
    projectNo: string
    pageNum: number
    pageSize: number
    accountId?: string
    tid?: string
  }
>('POST', EVENT_URL + '/mobile-im/query/queryWork', 'any')
/** The fields of the order card */
export const queryOrderProjectByCard = /* @__PURE__ */ endpoint<ChatOrder, { orderCode: string }>(
  'GET',
  EVENT_URL + '/mobile-im/query/queryOrderDetail',
  'code',
)
/** The server's chat-history search */
export const queryChatHistory = /* @__PURE__ */ endpoint<Rows<HistoryHit>, HistoryRequest>(
  'POST',
  EVENT_URL + '/mobile-im/query/chat-history',
  'code',
)
/** No screen calls it */
export const queryTeamInfo = /* @__PURE__ */ endpoint('GET', EVENT_URL + '/mobile-im/query/team', 'any')
/** The user's list of past keywords of that search type */
export const querySearchHistory = /* @__PURE__ */ endpoint<
  { keywords: string[] },
  { accountId: string; searchType: string }
>('POST', EVENT_URL + '/mobile-im/search-record/history', 'any')
/** Stores one keyword */
export const saveSearchHistory = /* @__PURE__ */ endpoint<
  void,
  { accountId: string; keyword: string; searchType: string; sourceType: string }
>('POST', EVENT_URL + '/mobile-im/search-record/save', 'any')
/** Deletes the user's search history */
export const clearSearchHistory = /* @__PURE__ */ endpoint<void, { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/search-record/clear',
  'any',
)
/** The messages of a merged chat record */
export const getMultipleForwardMsgsHistory = /* @__PURE__ */ endpoint<
  ForwardedMessages,
  { accountId: string; msgIds: string[] }
>('POST', EVENT_URL + '/mobile-im/con/query-message', 'code')
/** No screen calls it */
export const getTopMenusOfList = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-im/con/query-group',
  'any',
)
/** Puts a message or a conversation on the deal-with-later list */
export const setDealWithLater = /* @__PURE__ */ endpoint<boolean, NewTodo>(
  'POST',
  EVENT_URL + '/mobile-im/con/save',
  'code',
)
/** The messages on the deal-with-later list */
export const getDealWithLaterList = /* @__PURE__ */ endpoint<{ todos: TodoMessage[] }, { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/todo-list',
  'code',
)
/** Takes a message or a conversation off the deal-with-later list */
export const cancelDealWithLater = /* @__PURE__ */ endpoint<
  void,
  { todoType: '1' | '2'; conversationId: string; ids?: string; accountId?: string }
>('POST', EVENT_URL + '/mobile-im/con/cancel', 'code')
/** No screen calls it */
export const handleIMExtract = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-im/con/msg/extract',
  'any',
)
/** Asks the server to convert a sent video to H.264 */
export const video265To264 = /* @__PURE__ */ endpoint<
  void,
  { msgidServer: string; videoUrl: string; videoName: string }
>('POST', EVENT_URL + '/mobile-im/con/video265To264', 'any')
/** Creates a custom group and answers it in `data`; with `id` added it renames that group */
export const createGroupInfo = /* @__PURE__ */ endpoint<
  ConversationGroup,
  { accountId: string; title: string; id?: string }
>('POST', EVENT_URL + '/mobile-im/con/group/save', 'code')
/** The group list */
export const queryGroupList = /* @__PURE__ */ endpoint<ConversationGroup[], { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/query-group-v2',
  'code',
)
/** Saves the order and the visibility of all groups */
export const upsetGroupList = /* @__PURE__ */ endpoint<void, { groups: ConversationGroup[] }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/upset',
  'code',
)
/** Dissolves conversation groups */
export const deleteGroup = /* @__PURE__ */ endpoint<void, { ids: string[] }>(
  'GET',
  EVENT_URL + '/mobile-im/con/group/del',
  'code',
)
/** Every group of the user with `hideState` */
export const queryAllGroupList = /* @__PURE__ */ endpoint<ConversationGroup[], { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/list',
  'code',
)
/** The custom groups with `includeStatus` for that conversation */
export const queryCustomGroupList = /* @__PURE__ */ endpoint<
  ConversationGroup[],
  { accountId: string; conId: string }
>('POST', EVENT_URL + '/mobile-im/con/group/custom/list', 'code')
/** Adds a conversation to a group or takes it out of it */
export const moveGroup = /* @__PURE__ */ endpoint<
  void,
  { conId: string; groupId: string; moveType: '1' | '2' }
>('POST', EVENT_URL + '/mobile-im/con/group/move', 'code')
/** The group's conversations */
export const getSessionListWithCustomGroup = /* @__PURE__ */ endpoint<
  { conId: string }[],
  { groupId: string }
>('POST', EVENT_URL + '/mobile-im/con/group/con', 'code')
/** The list of project conversations */
export const getProjectList = /* @__PURE__ */ endpoint<ProjectConversations[], { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/project-list-v2',
  'code',
)
/** The server creates the IM team with the owner and the invited accounts */
export const createGroupChat = /* @__PURE__ */ endpoint<
  { teamId: string; name: string },
  { ownerAccountId: string; inviteAccountIds: string[]; name: string }
>('POST', EVENT_URL + '/mobile-im/team/create', 'code')
/** Lists the team's members as staff records */
export const queryTeamStaff = /* @__PURE__ */ endpoint<Staff[], { tid: string; queryType: string }>(
  'POST',
  EVENT_URL + '/mobile-im/team/staff-list',
  'code',
)
/** Creates or (with `id`) replaces a team notice */
export const noticeUpset = /* @__PURE__ */ endpoint<void, NewTeamNotice>(
  'POST',
  EVENT_URL + '/mobile-im/team/notice-upset',
  'code',
)
/** The notices of a team, by page */
export const noticeList = /* @__PURE__ */ endpoint<
  Rows<TeamNotice>,
  { tid: string; pageNum: number; pageSize: number; accountId: string }
>('POST', EVENT_URL + '/mobile-im/team/notice-list', 'code')
/** Deletes one team notice */
export const noticeDel = /* @__PURE__ */ endpoint<void, { ids: string }>(
  'GET',
  EVENT_URL + '/mobile-im/team/notice-del',
  'code',
)
/** Records one invitation waiting for approval per invited account */
export const teamInvite = /* @__PURE__ */ endpoint<
  void,
  { tid: string; inviteId: string; createUser: string; receptionIds: string[] }
>('POST', EVENT_URL + '/mobile-im/team/invite', 'code')
/** Records the decision on an invitation */
export const teamInviteApproval = /* @__PURE__ */ endpoint<
  void,
  { id: string; approvalId: string; approvalName: string; inviteState: 1 | 2 }
>('POST', EVENT_URL + '/mobile-im/team/invite/approval', 'code')
/** The invitations into a team, by page */
export const teamInviteList = /* @__PURE__ */ endpoint<
  Rows<TeamInvitation>,
  { tid: string; pageNum: number; pageSize: number }
>('POST', EVENT_URL + '/mobile-im/team/invite/list', 'code')
/** Stores the team's history visibility for new members */
export const updateLookHistroyLimit = /* @__PURE__ */ endpoint<void, { tid: string; queryMsgSet: '0' | '1' }>(
  'POST',
  EVENT_URL + '/mobile-im/team/team/msg-set',
  'code',
)
/** The team's history visibility and when the user joined it */
export const queryLookHistroyLimit = /* @__PURE__ */ endpoint<
  { queryMsgSet: '0' | '1'; joinTime: number },
  { tid: string; accountId: string }
>('POST', EVENT_URL + '/mobile-im/team/query/team/msg-set', 'code')
/** Asks a team's robot the question */
export const teamAitRobot = /* @__PURE__ */ endpoint<
  void,
  { robotAccountId: string; talkContent: string; accountId: string; name: string; tid: string }
>('POST', EVENT_URL + '/mobile-im/robot/team/talk', 'any')
/** The server sets up the robot conversation of that user */
export const setRobotConversationId = /* @__PURE__ */ endpoint<
  void,
  { robotAccountId: string; accountId: string }
>('POST', EVENT_URL + '/mobile-im/robot/fetch/conversationId', 'any')
/** File rights of IM files */
export const getFileInfo = /* @__PURE__ */ endpoint<FileRights, { url: string; operateType: 1 | 2 | 3 | 4 }>(
  'POST',
  EVENT_URL + '/mobile-im/file/info',
  'code',
)
/** From where a card may fetch its long text. Cards come from other people, and the call carries the reader's login. */
const CARD_TEXTS = ['/mobile-im/favorite/note/query']

function cardText(_data: unknown, path = ''): string {
  if (CARD_TEXTS.includes(path)) return path
  throw { errMsg: '该内容暂不支持查看' }
}

/** The detail of rich-text cards; fails for an address that no card may name */
export const getRichTextInfo = /* @__PURE__ */ endpoint<RichTextInfo, Record<string, unknown>>(
  'POST',
  EVENT_URL + '',
  'code',
  {
    tail: cardText,
    sendsData: true,
  },
)
/** Starts a duty-desk consultation and answers its team */
export const dutyConsultInit = /* @__PURE__ */ endpoint<
  { teamId: string; name: string },
  { consultAccountId: string; dutyAccount: string }
>('POST', EVENT_URL + '/mobile-im/duty/consult/init', 'code')
/** Records that a user opened a duty-desk consultation */
export const dutyConsultStart = /* @__PURE__ */ endpoint<
  void,
  { consultAccountId: string; dutyAccount: string; consultTid: string }
>('POST', EVENT_URL + '/mobile-im/duty/consult/start', 'any')
/** Sends the evaluation of a duty-desk consultation */
export const dutyConsultEvaluate = /* @__PURE__ */ endpoint<
  void,
  Record<string, unknown> & {
    primitiveConsultNo: string
    evaluateResult: '1' | '2' | '3'
    msgidServer: string
    accountId: string
  }
>('POST', EVENT_URL + '/mobile-im/duty/consult/evaluate', 'code')
/** The evaluation already given to a duty-desk consultation */
export const queryDutyConsultEvaluate = /* @__PURE__ */ endpoint<
  { evaluateResult: string },
  { primitiveConsultNo: string }
>('POST', EVENT_URL + '/mobile-im/duty/consult/evaluate/query', 'code')
/** The duty-consult user check */
export const checkUser = /* @__PURE__ */ endpoint<{ dutyAccount: string }, { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/duty/consult/check/user',
  'any',
)
/** The user's consultation team with a duty desk */
export const queryUserRel = /* @__PURE__ */ endpoint<
  { tid: string } | null,
  { accountId: string; dutyAccount: string }
>('POST', EVENT_URL + '/mobile-im/duty/consult/query/userRel', 'code')
/** The duty-desk record shown on its card */
export const imDutyDeskInfo = /* @__PURE__ */ endpoint<DutyDesk, { userAccount: string }>(
  'GET',
  EVENT_URL + '/mobile-im/imDutyDesk/info',
  'code',
)
/** Saves one message, or several as one record */
export const addFavorite = /* @__PURE__ */ endpoint<
  void,
  {
    favoriteType: 1 | 2
    accountId: string
    msgidServer?: string
    msgIds?: string[]
    shareName?: string
    fromName?: string
  }
>('POST', EVENT_URL + '/mobile-im/favorite', 'code')
/** The groups of saved items */
export const queryFavoriteGroup = /* @__PURE__ */ endpoint<
  FavoriteGroup[],
  { accountId: string; userAccount: string }
>('POST', EVENT_URL + '/mobile-im/favorite/group/query', 'code')
/** The saved items of a group that match the keyword */
export const queryFavoriteList = /* @__PURE__ */ endpoint<
  Rows<Favorite>,
  {
    pageNum: number
    pageSize: number
    keyword: string
    userAccount: string
    accountId: string
    groupId?: string
  }
>('POST', EVENT_URL + '/mobile-im/favorite/query', 'code')
/** Creates a group of saved items */
export const upsetFavoriteGroup = /* @__PURE__ */ endpoint<
  void,
  { accountId: string; userAccount: string; groupName: string }
>('POST', EVENT_URL + '/mobile-im/favorite/group/upset', 'code')
/** Moves saved items to a group */
export const moveFavoriteGroup = /* @__PURE__ */ endpoint<
  void,
  { userAccount: string; favoriteIds: string[]; moveGroupId: string }
>('POST', EVENT_URL + '/mobile-im/favorite/move', 'code')
/** Deletes a saved item */
export const deleteFavorite = /* @__PURE__ */ endpoint<void, { ids: string; userAccount: string }>(
  'POST',
  EVENT_URL + '/mobile-im/favorite/del',
  'code',
)
/** The stored text of a voice message */
export const queryVoiceText = /* @__PURE__ */ endpoint<{ content: string }, { msgidServer: string }>(
  'POST',
  EVENT_URL + '/mobile-im/speech2text/query',
  'code',
)
/** Stores the text of a voice message */
export const saveVoiceText = /* @__PURE__ */ endpoint<void, { msgidServer: string; content: string }>(
  'POST',
  EVENT_URL + '/mobile-im/speech2text/save',
  'any',
)
/** Stores the remark on a friend */
export const queryFriendRemark = /* @__PURE__ */ endpoint<
  void,
  { remark: string; friendAccountId: string; accountId: string }
>('POST', EVENT_URL + '/mobile-im/friend-remark', 'code')
/** Creates a friend subset */
export const groupSave = /* @__PURE__ */ endpoint<void, { groupName: string; accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/save',
  'code',
)
/** Lists the user's friend subsets whose name or members match the keyword */
export const groupListByAccountId = /* @__PURE__ */ endpoint<
  Subset[],
  { keyword: string; accountId: string }
>('GET', EVENT_URL + '/mobile-im/friend/group/listByAccountId', 'any')
/** Deletes friend subsets */
export const groupDelete = /* @__PURE__ */ endpoint<void, { ids: string[]; accountId: string }>(
  'GET',
  EVENT_URL + '/mobile-im/friend/group/delete',
  'code',
)
/** Renames several friend subsets */
export const groupUpdateList = /* @__PURE__ */ endpoint<void, Subset[]>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/updateList',
  'code',
)
/** Renames a friend subset */
export const groupUpdate = /* @__PURE__ */ endpoint<void, Subset>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/update',
  'code',
)
/** Sets the members of one subset, or the subsets that hold one friend */
export const groupAddUser = /* @__PURE__ */ endpoint<
  void,
  { accountId: string } & (
    | { insertType: 2; friendGroupId: string; friendAccountIds: string[] }
    | { insertType: 1; friendGroupIds: string[]; friendAccountId: string }
  )
>('POST', EVENT_URL + '/mobile-im/friend/group/addUser', 'code')
/** The people of a friend subset */
export const groupUserQuery = /* @__PURE__ */ endpoint<Staff[], { friendGroupId: string; accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/userQuery',
  'code',
)
/** Lists the call users */
export const getVQInfoList = /* @__PURE__ */ endpoint<
  CallUser[],
  { accountIds?: string; userAccounts?: string }
>('POST', EVENT_URL + '/mobile-quzel/getCallUserList', 'code')
/** Creates a meeting room */
export const createMeeting = /* @__PURE__ */ endpoint<NewMeeting>(
  'POST',
  EVENT_URL + '/mobile-quzel/quzelMeeting/create',
  'code',
)
/** Records a started one-to-one call */
export const handleStartCall = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/start-call',
  'any',
)
/** Title, type, state and start of a meeting */
export const getMeetingInfo = /* @__PURE__ */ endpoint<MeetingInfo>(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/info',
  'code',
)
/** Reports that people were invited into a room */
export const handleInviteUser = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-quzel/invite-user',
  'any',
)
/** Reports a hang-up */
export const meetingHangup = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/hangup',
  'any',
)
/** Sends the call-invitation card of a quality-check call */
export const appCallClient = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/app/meeting/tips',
  'any',
)
/** Withdraws the notice of a quality-check call */
export const cancelAppCallClient = /* @__PURE__ */ endpoint(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/app/meeting/tips/cancel',
  'any',
)
/** State of a meeting room */
export const queryMeetingRoom = /* @__PURE__ */ endpoint<{ meetingState: string }>(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/query/room',
  'code',
)
/** No screen calls it */
export const queryOrderProject = /* @__PURE__ */ endpoint('GET', EVENT_URL + '/mobile/order/project', 'any')
