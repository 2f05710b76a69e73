import { Group, resources, Stage, startPage, theme, Label, Image, Button, List, ArrayCollection, ItemRenderer, VerticalLayout, HorizontalLayout, Slider, ProgressBar, CheckBox, TextInput, Scroller, parseMarkup } from './engine';

const stage = new Stage();
await startPage(stage, document.querySelector('canvas')!);
await resources.loadConfig('default.res.json', 'resource/');
theme.add(await (await fetch('resource/default.thm.json')).json());
const bg = new Image('login_bg_png'); bg.horizontalCenter = 0; bg.verticalCenter = 0;
const root = new Group(); root.width = 720; root.height = 1280; stage.addChild(root);
root.addChild(bg);
const panel = new Image('panel_window_png'); panel.left = 40; panel.right = 40; panel.top = 120; panel.bottom = 80; root.addChild(panel);
const col = new Group(); const vl = new VerticalLayout(); vl.gap = 18; vl.horizontalAlign = 'center'; col.layout = vl; col.left = 70; col.right = 70; col.top = 160; col.bottom = 120; root.addChild(col);
const t = new Label('云游问道 Hello, world'); t.size = 36; t.bold = true; col.addChild(t);
const r = new Label(); r.textFlow = parseMarkup('一段<font color="#c5523f" size="30">彩色</font>的文字，<u>下划线</u>，<a href="event:x">链接</a>。这里很长很长很长，需要换行，标点不能在行首！English words break at spaces only, of course.'); r.percentWidth = 100; col.addChild(r);
const row = new Group(); const hl = new HorizontalLayout(); hl.gap = 16; row.layout = hl; col.addChild(row);
for (const [s, l] of [['PrimaryButtonSkin', '确定'], ['SecondaryButtonSkin', '查看'], ['PlainButtonSkin', '取消']]) { const b = new Button(); b.skinName = s; b.label = l; b.width = 160; row.addChild(b); }
const dis = new Button(); dis.skinName = 'DangerButtonSkin'; dis.label = '不可用'; dis.enabled = false; col.addChild(dis);
const sl = new Slider(); sl.skinName = 'SliderSkin'; sl.value = 40; col.addChild(sl);
for (const [s, v] of [['JadeBarSkin', 30], ['GoldBarSkin', 70], ['RedBarSkin', 100]] as const) { const p = new ProgressBar(); p.skinName = s; p.value = v; p.width = 400; col.addChild(p); }
const cb = new CheckBox(); cb.skinName = 'CheckBoxSkin'; cb.label = '我已阅读'; cb.selected = true; col.addChild(cb);
const ti = new TextInput(); ti.skinName = 'TextInputSkin'; ti.prompt = '请输入名字'; col.addChild(ti);
class Cell extends ItemRenderer { declare l: Label; constructor() { super(); this.height = 60; this.percentWidth = 100; const i = new Image('cell_normal_png'); i.left = i.right = i.top = i.bottom = 0; this.addChild(i); this.l = new Label(); this.l.left = 20; this.l.verticalCenter = 0; this.addChild(this.l); } protected override dataChanged() { this.l.text = `第 ${this.data} 行`; } }
const list = new List(); list.itemRenderer = Cell; list.dataProvider = new ArrayCollection(Array.from({ length: 10000 }, (_, i) => i));
const sc = new Scroller(); sc.viewport = list; sc.width = 500; sc.height = 300; col.addChild(sc);
Object.assign(globalThis, { stage, list, ready: true });
