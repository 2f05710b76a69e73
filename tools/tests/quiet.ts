// Runs before each test file. What the game always says while it starts and loads would hide what a failed test says: LOG=1 shows it.

const USUAL =
  /^(Missing resource|spine \S+ not exists|http request:|complete_handler:|stage\[|场景值|#+getQuery|connect to|开始验证账号|验证成功|Models that are not built yet)/;

if (!process.env.LOG)
  for (const level of ['log', 'info', 'warn'] as const) {
    const tell = console[level];
    console[level] = (...said) => {
      if (!USUAL.test(String(said[0]))) tell(...said);
    };
  }
