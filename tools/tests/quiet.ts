// Runs before each test file. Hides the usual messages of the game, so that the messages of failed tests are easier to find. LOG=1 shows
// them.

const USUAL =
  /^(Missing resource|spine \S+ not exists|http request:|complete_handler:|stage\[|场景值|#+getQuery|connect to|开始验证账号|验证成功|Models without a class)/;

if (!process.env.LOG)
  for (const level of ['log', 'info', 'warn'] as const) {
    const tell = console[level];
    console[level] = (...said) => {
      if (!USUAL.test(String(said[0]))) tell(...said);
    };
  }
