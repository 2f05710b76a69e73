/*
 * Recognises love messages by their type, which may be a number or a numeric string.
 */
import type { ChatData } from '../chat';

const LOVE_MESSAGE = 19;

export const isLoveMessage = ({ type }: ChatData): boolean => Number(type) === LOVE_MESSAGE;
