export { AutoRollListController } from './AutoRollListController';
export { CirculateItemRenderer, CirculateList } from './CirculateList';
export { CirculateList2 } from './CirculateList2';
export { CScroller, CTouchScroll, CVerticalLayout } from './CScroller';
export { ListPageBtnController } from './ListPageBtnController';
export { ListWindow, type ListWindowLook, listWindow } from './listWindow';
export { Pages, type PagesOptions } from './Pages';
export { RollLayout, RollList } from './RollList';
