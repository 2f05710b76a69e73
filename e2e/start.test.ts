import { testNewPlayer } from './start/newPlayer';

testNewPlayer('separate files', { packed: false });
