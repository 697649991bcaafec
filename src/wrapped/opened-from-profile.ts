/** Navigation state of a visit that started on the profile. Closing the page goes back there. */
export const openedFromProfile = 'opened-from-profile'
