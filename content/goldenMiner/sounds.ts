/**
 * Names three sounds of the miner game; nothing is played here.
 */
export const sounds = ['hdmz_gain', 'hdmz_hit', 'hdmz_boom'];
