/** Who is logged in. The login fills it; everybody reads it in place. */
export const UserInfo = {
  UserID: 0,
  ServerID: 0,
};
