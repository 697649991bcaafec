/** What the chat of everybody is called, wherever it is shown. */
export const globalChatName = 'Общий чат'
export const globalChatMembers = 'Все пользователи Vantik'
