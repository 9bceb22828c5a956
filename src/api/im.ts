import type { CallType, MeetType } from '@/lib/calls'
import { endpoint } from './endpoint'
import { EVENT_URL, SERVER_URL } from './env'
import type { MeetingInfo, MeetingRow, NewMeeting } from './records/call'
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

function cardText(_data: unknown, path = ''): string {
  if (CARD_TEXTS.includes(path)) return path
  throw { errMsg: '该内容暂不支持查看' }
}
/**
 * The allowed addresses for a card's long text. Cards come from other people, and the request carries the reader's
 * login.
 */
const CARD_TEXTS = ['/mobile-im/favorite/note/query']

/** The server's account check */
export const checkAccount = endpoint<AccountCheck, { userAccount: string }>(
  'POST',
  EVENT_URL + '/mobile-im/base/check',
  'code',
)
/** Registers the user's IM account on the app's server */
export const registerAccount = endpoint<
  { account_id: string; token: string },
  { userAccount: string; userType: string }
>('POST', EVENT_URL + '/mobile-im/base/register', 'code')
/** No screen calls it */
export const queryUserLoginStatus = endpoint('POST', EVENT_URL + '/mobile-im/base/login-status', 'any')
/** Asks the server to remind the person to turn on chat */
export const registerNotice = endpoint<void, { userAccount: string; notesName: string }>(
  'POST',
  EVENT_URL + '/mobile-im/base/register-notice',
  'code',
)
/** Lists the matching people as staff records */
export const queryOfIM = endpoint<Located, LocateRequest>(
  'POST',
  EVENT_URL + '/mobile-im/query/locate',
  'code',
)
/** The IM directory search */
export const querySearchLocate = endpoint<Located, LocateRequest>(
  'POST',
  EVENT_URL + '/mobile-im/query/locate',
  'any',
)
/** The person's staff record */
export const queryStaff = endpoint<Staff, { accountId: string; loginAccount?: string }>(
  'GET',
  EVENT_URL + '/mobile-im/query/staff',
  'code',
)
/** The address book */
export const queryPhonebook = endpoint<
  Phonebook,
  { queryType: '0' | '1' | '2'; friendType: string; accountId: string }
>('POST', EVENT_URL + '/mobile-im/query/phonebook', 'any')
/** Searches the user's projects */
export const querySearchProject = endpoint<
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
export const queryServiceOrder = endpoint<ChatOrderKeys, { taskNo: string }>(
  'POST',
  EVENT_URL + '/mobile-im/query/service-order',
  'code',
)
/** True when the user may open that account's personal card */
export const checkMutualClick = endpoint<boolean, { accountId: string }>(
  'GET',
  EVENT_URL + '/mobile-im/query/check-mutualClick',
  'code',
)
/** The orders that the server relates to the chat */
export const queryWork = endpoint<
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
export const queryOrderProjectByCard = endpoint<ChatOrder, { orderCode: string }>(
  'GET',
  EVENT_URL + '/mobile-im/query/queryOrderDetail',
  'code',
)
/** The server's chat-history search */
export const queryChatHistory = endpoint<Rows<HistoryHit>, HistoryRequest>(
  'POST',
  EVENT_URL + '/mobile-im/query/chat-history',
  'code',
)
/** No screen calls it */
export const queryTeamInfo = endpoint('GET', EVENT_URL + '/mobile-im/query/team', 'any')
/** The user's list of past keywords of that search type */
export const querySearchHistory = endpoint<{ keywords: string[] }, { accountId: string; searchType: string }>(
  'POST',
  EVENT_URL + '/mobile-im/search-record/history',
  'any',
)
/** Stores one keyword */
export const saveSearchHistory = endpoint<
  void,
  { accountId: string; keyword: string; searchType: string; sourceType: string }
>('POST', EVENT_URL + '/mobile-im/search-record/save', 'any')
/** Deletes the user's search history */
export const clearSearchHistory = endpoint<void, { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/search-record/clear',
  'any',
)
/** The messages of a merged chat record */
export const getMultipleForwardMsgsHistory = endpoint<
  ForwardedMessages,
  { accountId: string; msgIds: string[] }
>('POST', EVENT_URL + '/mobile-im/con/query-message', 'code')
/** No screen calls it */
export const getTopMenusOfList = endpoint('POST', EVENT_URL + '/mobile-im/con/query-group', 'any')
/** Puts a message or a conversation on the deal-with-later list */
export const setDealWithLater = endpoint<boolean, NewTodo>('POST', EVENT_URL + '/mobile-im/con/save', 'code')
/** The messages on the deal-with-later list */
export const getDealWithLaterList = endpoint<{ todos: TodoMessage[] }, { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/todo-list',
  'code',
)
/** Takes a message or a conversation off the deal-with-later list */
export const cancelDealWithLater = endpoint<
  void,
  { todoType: '1' | '2'; conversationId: string; ids?: string; accountId?: string }
>('POST', EVENT_URL + '/mobile-im/con/cancel', 'code')
/** No screen calls it */
export const handleIMExtract = endpoint('POST', EVENT_URL + '/mobile-im/con/msg/extract', 'any')
/** Asks the server to convert a sent video to H.264 */
export const video265To264 = endpoint<void, { msgidServer: string; videoUrl: string; videoName: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/video265To264',
  'any',
)
/** Creates a custom group and answers it in `data`; with `id` added it renames that group */
export const createGroupInfo = endpoint<ConversationGroup, { accountId: string; title: string; id?: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/save',
  'code',
)
/** The group list */
export const queryGroupList = endpoint<ConversationGroup[], { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/query-group-v2',
  'code',
)
/** Saves the order and the visibility of all groups */
export const upsetGroupList = endpoint<void, { groups: ConversationGroup[] }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/upset',
  'code',
)
/** Dissolves conversation groups */
export const deleteGroup = endpoint<void, { ids: string[] }>(
  'GET',
  EVENT_URL + '/mobile-im/con/group/del',
  'code',
)
/** Every group of the user with `hideState` */
export const queryAllGroupList = endpoint<ConversationGroup[], { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/list',
  'code',
)
/** The custom groups with `includeStatus` for that conversation */
export const queryCustomGroupList = endpoint<ConversationGroup[], { accountId: string; conId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/custom/list',
  'code',
)
/** Adds a conversation to a group or takes it out of it */
export const moveGroup = endpoint<void, { conId: string; groupId: string; moveType: '1' | '2' }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/move',
  'code',
)
/** The group's conversations */
export const getSessionListWithCustomGroup = endpoint<{ conId: string }[], { groupId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/con/group/con',
  'code',
)
/** The list of project conversations */
export const getProjectList = endpoint<ProjectConversations[], { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/project-list-v2',
  'code',
)
/** The server creates the IM team with the owner and the invited accounts */
export const createGroupChat = endpoint<
  { teamId: string; name: string },
  { ownerAccountId: string; inviteAccountIds: string[]; name: string }
>('POST', EVENT_URL + '/mobile-im/team/create', 'code')
/** Lists the team's members as staff records */
export const queryTeamStaff = endpoint<Staff[], { tid: string; queryType: string }>(
  'POST',
  EVENT_URL + '/mobile-im/team/staff-list',
  'code',
)
/** Creates or (with `id`) replaces a team notice */
export const noticeUpset = endpoint<void, NewTeamNotice>(
  'POST',
  EVENT_URL + '/mobile-im/team/notice-upset',
  'code',
)
/** The notices of a team, by page */
export const noticeList = endpoint<
  Rows<TeamNotice>,
  { tid: string; pageNum: number; pageSize: number; accountId: string }
>('POST', EVENT_URL + '/mobile-im/team/notice-list', 'code')
/** Deletes one team notice */
export const noticeDel = endpoint<void, { ids: string }>(
  'GET',
  EVENT_URL + '/mobile-im/team/notice-del',
  'code',
)
/** Records one invitation waiting for approval per invited account */
export const teamInvite = endpoint<
  void,
  { tid: string; inviteId: string; createUser: string; receptionIds: string[] }
>('POST', EVENT_URL + '/mobile-im/team/invite', 'code')
/** Records the decision on an invitation */
export const teamInviteApproval = endpoint<
  void,
  { id: string; approvalId: string; approvalName: string; inviteState: 1 | 2 }
>('POST', EVENT_URL + '/mobile-im/team/invite/approval', 'code')
/** The invitations into a team, by page */
export const teamInviteList = endpoint<
  Rows<TeamInvitation>,
  { tid: string; pageNum: number; pageSize: number }
>('POST', EVENT_URL + '/mobile-im/team/invite/list', 'code')
/** Stores the team's history visibility for new members */
export const updateLookHistroyLimit = endpoint<void, { tid: string; queryMsgSet: '0' | '1' }>(
  'POST',
  EVENT_URL + '/mobile-im/team/team/msg-set',
  'code',
)
/** The team's history visibility and when the user joined it */
export const queryLookHistroyLimit = endpoint<
  { queryMsgSet: '0' | '1'; joinTime: number },
  { tid: string; accountId: string }
>('POST', EVENT_URL + '/mobile-im/team/query/team/msg-set', 'code')
/** Asks a team's robot the question */
export const teamAitRobot = endpoint<
  void,
  { robotAccountId: string; talkContent: string; accountId: string; name: string; tid: string }
>('POST', EVENT_URL + '/mobile-im/robot/team/talk', 'any')
/** The server sets up the robot conversation of that user */
export const setRobotConversationId = endpoint<void, { robotAccountId: string; accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/robot/fetch/conversationId',
  'any',
)
/** File rights of IM files */
export const getFileInfo = endpoint<FileRights, { url: string; operateType: 1 | 2 | 3 | 4 }>(
  'POST',
  EVENT_URL + '/mobile-im/file/info',
  'code',
)
/** The detail of rich-text cards; fails for an address that no card may name */
export const getRichTextInfo = endpoint<RichTextInfo, Record<string, unknown>>(
  'POST',
  EVENT_URL + '',
  'code',
  {
    tail: cardText,
    sendsData: true,
  },
)
/** Starts a duty-desk consultation and answers its team */
export const dutyConsultInit = endpoint<
  { teamId: string; name: string },
  { consultAccountId: string; dutyAccount: string }
>('POST', EVENT_URL + '/mobile-im/duty/consult/init', 'code')
/** Records that a user opened a duty-desk consultation */
export const dutyConsultStart = endpoint<
  void,
  { consultAccountId: string; dutyAccount: string; consultTid: string }
>('POST', EVENT_URL + '/mobile-im/duty/consult/start', 'any')
/** Sends the evaluation of a duty-desk consultation */
export const dutyConsultEvaluate = endpoint<
  void,
  Record<string, unknown> & {
    primitiveConsultNo: string
    evaluateResult: '1' | '2' | '3'
    msgidServer: string
    accountId: string
  }
>('POST', EVENT_URL + '/mobile-im/duty/consult/evaluate', 'code')
/** The evaluation already given to a duty-desk consultation */
export const queryDutyConsultEvaluate = endpoint<{ evaluateResult: string }, { primitiveConsultNo: string }>(
  'POST',
  EVENT_URL + '/mobile-im/duty/consult/evaluate/query',
  'code',
)
/** The duty-consult user check */
export const checkUser = endpoint<{ dutyAccount: string }, { accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/duty/consult/check/user',
  'any',
)
/** The user's consultation team with a duty desk */
export const queryUserRel = endpoint<{ tid: string } | null, { accountId: string; dutyAccount: string }>(
  'POST',
  EVENT_URL + '/mobile-im/duty/consult/query/userRel',
  'code',
)
/** The duty-desk record shown on its card */
export const imDutyDeskInfo = endpoint<DutyDesk, { userAccount: string }>(
  'GET',
  EVENT_URL + '/mobile-im/imDutyDesk/info',
  'code',
)
/** Saves one message, or several as one record */
export const addFavorite = endpoint<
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
export const queryFavoriteGroup = endpoint<FavoriteGroup[], { accountId: string; userAccount: string }>(
  'POST',
  EVENT_URL + '/mobile-im/favorite/group/query',
  'code',
)
/** The saved items of a group that match the keyword */
export const queryFavoriteList = endpoint<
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
export const upsetFavoriteGroup = endpoint<
  void,
  { accountId: string; userAccount: string; groupName: string }
>('POST', EVENT_URL + '/mobile-im/favorite/group/upset', 'code')
/** Moves saved items to a group */
export const moveFavoriteGroup = endpoint<
  void,
  { userAccount: string; favoriteIds: string[]; moveGroupId: string }
>('POST', EVENT_URL + '/mobile-im/favorite/move', 'code')
/** Deletes a saved item */
export const deleteFavorite = endpoint<void, { ids: string; userAccount: string }>(
  'POST',
  EVENT_URL + '/mobile-im/favorite/del',
  'code',
)
/** The stored text of a voice message */
export const queryVoiceText = endpoint<{ content: string }, { msgidServer: string }>(
  'POST',
  EVENT_URL + '/mobile-im/speech2text/query',
  'code',
)
/** Stores the text of a voice message */
export const saveVoiceText = endpoint<void, { msgidServer: string; content: string }>(
  'POST',
  EVENT_URL + '/mobile-im/speech2text/save',
  'any',
)
/** Stores the remark on a friend */
export const queryFriendRemark = endpoint<
  void,
  { remark: string; friendAccountId: string; accountId: string }
>('POST', EVENT_URL + '/mobile-im/friend-remark', 'code')
/** Creates a friend subset */
export const groupSave = endpoint<void, { groupName: string; accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/save',
  'code',
)
/** Lists the user's friend subsets whose name or members match the keyword */
export const groupListByAccountId = endpoint<Subset[], { keyword: string; accountId: string }>(
  'GET',
  EVENT_URL + '/mobile-im/friend/group/listByAccountId',
  'any',
)
/** Deletes friend subsets */
export const groupDelete = endpoint<void, { ids: string[]; accountId: string }>(
  'GET',
  EVENT_URL + '/mobile-im/friend/group/delete',
  'code',
)
/** Renames several friend subsets */
export const groupUpdateList = endpoint<void, Subset[]>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/updateList',
  'code',
)
/** Renames a friend subset */
export const groupUpdate = endpoint<void, Subset>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/update',
  'code',
)
/** Sets the members of one subset, or the subsets that hold one friend */
export const groupAddUser = endpoint<
  void,
  { accountId: string } & (
    | { insertType: 2; friendGroupId: string; friendAccountIds: string[] }
    | { insertType: 1; friendGroupIds: string[]; friendAccountId: string }
  )
>('POST', EVENT_URL + '/mobile-im/friend/group/addUser', 'code')
/** The people of a friend subset */
export const groupUserQuery = endpoint<Staff[], { friendGroupId: string; accountId: string }>(
  'POST',
  EVENT_URL + '/mobile-im/friend/group/userQuery',
  'code',
)
/** Lists the call users */
export const getVQInfoList = endpoint<CallUser[], { accountIds?: string; userAccounts?: string }>(
  'POST',
  EVENT_URL + '/mobile-quzel/getCallUserList',
  'code',
)
/** Creates a meeting room */
export const createMeeting = endpoint<
  NewMeeting,
  {
    userAccount?: string
    userName: string
    accountId: string
    meetingType: MeetType
    title?: string
    attendMeetingIds?: string[]
  }
>('POST', EVENT_URL + '/mobile-quzel/quzelMeeting/create', 'code')
/** Records a started one-to-one call */
export const handleStartCall = endpoint<
  unknown,
  {
    roomNo: string
    callee?: string[]
    caller?: string
    callerName?: string
    callType: CallType
    meetingType?: MeetType
    sourceType?: number
  }
>('POST', EVENT_URL + '/mobile-quzel/meeting/start-call', 'any')
/** Title, type, state and start of a meeting */
export const getMeetingInfo = endpoint<
  MeetingInfo,
  { roomNo?: string; roomId?: string; userAccount?: string }
>('POST', EVENT_URL + '/mobile-quzel/meeting/info', 'code')
/** Reports that people were invited into a room */
export const handleInviteUser = endpoint<
  unknown,
  { roomNo: string; callee: string[]; caller?: string; callerName?: string }
>('POST', EVENT_URL + '/mobile-quzel/invite-user', 'any')
/** Reports a hang-up */
export const meetingHangup = endpoint<
  unknown,
  { roomNo: string; userAccount?: string; noticeSourceType: number | string }
>('POST', EVENT_URL + '/mobile-quzel/meeting/hangup', 'any')
/** Sends the call-invitation card of a quality-check call */
export const appCallClient = endpoint<
  unknown,
  {
    type: string
    callAccount?: string
    callUserToken?: string
    callUserName?: string
    calledAccount: string
    calledUserToken?: string
    calledUserName?: string
    roomNo: string
    callId?: string
    callType: CallType
    meetingType?: MeetType
  }
>('POST', EVENT_URL + '/mobile-quzel/meeting/app/meeting/tips', 'any')
/** Withdraws the notice of a quality-check call */
export const cancelAppCallClient = endpoint<unknown, { roomNo: string }>(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/app/meeting/tips/cancel',
  'any',
)
/** State of a meeting room */
export const queryMeetingRoom = endpoint<{ meetingState: string }, { userAccount?: string; roomNo: string }>(
  'POST',
  EVENT_URL + '/mobile-quzel/meeting/query/room',
  'code',
)
/** No screen calls it */
export const queryOrderProject = endpoint<unknown, object>('GET', EVENT_URL + '/mobile/order/project', 'any')
/** Start the exit video call (answer: the call id) */
export const startCall = endpoint<
  unknown,
  {
    taskNo: string
    domainName?: string
    notesName?: string
    engineerId?: string
    engineerName?: string
    engineerAccount?: string
    roomNo: string
    meetingType: MeetType
  }
>('POST', SERVER_URL + '/mobile-phone-app/mobile/phone-app/startCall', 'code')
/** The user's video meetings */
export const getMeetingList = endpoint<
  { list: MeetingRow[]; total: number },
  { meetQueryType: '1' | '2'; userAccount?: string; pageNum?: number; pageSize?: number }
>('POST', EVENT_URL + '/mobile-quzel/meeting/list', 'code')
/** Opening-link scheme of a meeting invitation */
export const getGeneratescheme = endpoint('GET', EVENT_URL + '/mobile-im/base/generatescheme', 'code')
