/** The operator's long texts. */
const heading = (text: string): string => `<font size="26" color="#a26f1d">${text}</font>`;

/**
 * Blank lines separate the opening and the sections, while a heading and its text are one line
 * break apart. Sections appear in the order they are written, as long as no name is a whole
 * number, because such keys would move to the front.
 */
const page = (opening: string, sections: Record<string, string>): string =>
  [opening, ...Object.entries(sections).map(([name, text]) => `${heading(name)}\n${text}`)].join('\n\n');

/**
 * Opens five of the documents. The other two bring their own first sentence.
 */
const SAMPLE = '这是本地示例世界的文本，正式运营时由运营方提供。';

export const documents: Record<string, string> = {
  yonghuxieyi_txt: page(SAMPLE, {
    账号: '一个账号对应一个存档。请保管好自己的密码，不要把账号借给他人。',
    游戏行为: '请与其他玩家友善相处，不使用外挂，不发布违法或冒犯他人的内容。违反约定的账号可能被限制发言或登录。',
    虚拟物品: '灵玉、铜钱与装备只在游戏内有效，不能兑换为现金，也不能在游戏之外转让。',
    服务变更: '我们会不断更新游戏。重要的改动会提前在公告中说明。',
  }),
  yinsizhengce_txt: page(SAMPLE, {
    我们保存什么: '账号名、加密后的密码、游戏进度，以及连接服务器所需的网络信息。',
    我们不做什么: '不读取通讯录、相册与位置，不向第三方出售你的信息。',
    你的权利: '你可以随时查看、更正或要求删除你的信息。',
  }),
  ertongyinsibaohuzhiyin_txt: page(SAMPLE, {
    致监护人: '不满十四周岁的儿童应当在监护人同意并陪同下使用本游戏。',
    信息保护: '儿童的信息只用于提供游戏服务，监护人可以随时要求查看或删除。',
  }),
  gerenxinxishoujiqingdan_txt: page(SAMPLE, {
    账号信息: '用途：登录与找回存档。方式：由你填写。',
    设备信息: '用途：画面适配与故障排查。方式：启动时自动读取。',
    实名信息: '用途：落实防沉迷规定。方式：由你填写，核对后只保留生日。',
  }),
  disanfangxinxigongxiangqingdan_txt: page(SAMPLE, {
    目前的共享: '本地示例世界不与任何第三方共享信息。',
  }),
  shilingtishi_txt: page('本游戏适合十二周岁及以上的用户。', {
    内容说明: '游戏以修仙为题材，画面为卡通风格，有轻微的战斗表现，没有血腥与恐怖内容。',
    时长限制: '未成年人只能在周五、周六、周日和法定节假日的晚八时至九时登录游戏。',
    消费限制: '不满八周岁的用户不能付费，其他未成年用户的付费受到额度限制。',
  }),
  gailvgongshi_txt: page('打开宝箱时，装备的品质由宝箱等级决定。等级越高，获得高品质装备的概率越大。', {
    说明: '各等级的具体概率可以在宝箱等级窗口中查看。',
  }),
};
// This name has a hyphen, so it needs brackets. It takes the finished string, which is why it
// follows the object.
documents['disanfangxinxigongxiangqingdan-migame_txt'] = documents.disanfangxinxigongxiangqingdan_txt;
