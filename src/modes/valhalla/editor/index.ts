export { ValhallaEditorHexTileCell, ValhallaEditorTactical } from './ValhallaEditorTactical';
