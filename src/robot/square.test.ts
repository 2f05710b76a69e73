/*
 * Has the robot play the feature group named `square`.
 */
import { playGroup } from '../../sandbox/testing/robot/playGroup';

playGroup('square');
