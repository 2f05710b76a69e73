export const sounds = [
  ...['bgm_loading_1_mp3', 'bgm_loading_ethereal_mp3', 'bgm_role_mp3', 'bgm_role_a_mp3'],
  ...['effect_btn_click_1_mp3', 'effect_getRewards_mp3', 'effect_player_mp3'],
];
