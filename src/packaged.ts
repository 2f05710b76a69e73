// Hosts with subpackages forbid `eval`, which PixiJS would use.
import 'pixi.js/unsafe-eval';
import { launch } from './launcher/start/launch';

void launch();
