export * from './GalleryCards';
export { GalleryControls } from './GalleryControls';
export { GalleryPeople } from './GalleryPeople';
export { GalleryPopups } from './GalleryPopups';
export { GalleryRanks } from './GalleryRanks';
export { GalleryRewards } from './GalleryRewards';
export * from './GalleryShared';
export * from './pages';
export { WidgetGallery } from './WidgetGallery';
