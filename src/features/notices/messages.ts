/*
 * Tells unread messages by their flag, be it number or text.
 */
import type { AppMessage } from '@/api/records/notice'

export const isUnread = ({ readFlag }: Pick<AppMessage, 'readFlag'>): boolean => String(readFlag) === '0'
