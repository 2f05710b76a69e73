/*
 * Plays a story through `playStory` with the arguments 52, 88 and 15.
 */
import { playStory } from '../sandbox/testing/robot/playStory';

playStory(52, 88, 15);
