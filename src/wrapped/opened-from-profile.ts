/** Marks a visit to the year in review that began on the profile: closing it goes back there. */
export const openedFromProfile = 'opened-from-profile'
