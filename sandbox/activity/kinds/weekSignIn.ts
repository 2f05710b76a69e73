import { signIn } from '../signIns';

/** Sign-in rewards for a player's first seven days. */
export const weekSignIn = signIn(4);
