/**
 * Russian interface texts that name the global chat and its audience.
 */
export const globalChatName = 'Общий чат'
export const globalChatMembers = 'Все пользователи Vantik'
