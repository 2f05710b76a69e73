/** Displayed names of the hero classes. */
export const JOB_NAMES = ['', '先锋', '守护', '术法', '治愈', '奇袭'];
