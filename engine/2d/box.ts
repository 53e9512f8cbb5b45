import { Node2D } from './node2d';

/** A container with a size. */
export class Box extends Node2D {}
