/*
 * Leaves the whole test to playStory, called once with fixed arguments.
 */
import { playStory } from '../sandbox/testing/robot/playStory';

playStory(1, 51, 1);
