/** What the operator sets for all clients, by the names of their parameters. The others keep the client's defaults. */
export const params: Record<string, string> = {
  userAgreementTiming: '1',
  loginCountdown: '1',
  noticeText_cn:
    '<font size="28" color="#a26f1d">欢迎来到云游问道！</font>\n\n山中一日，世上千年。愿你在此结识良伴，寻得大道。',
  noticeText_tw:
    '<font size="28" color="#a26f1d">歡迎來到雲遊問道！</font>\n\n山中一日，世上千年。願你在此結識良伴，尋得大道。',
};
