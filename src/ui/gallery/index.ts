export * from './pages';
export { WidgetGallery } from './WidgetGallery';
