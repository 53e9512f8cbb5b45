/** Stands in for a table's row or an object of the game, with only the members that the test comes to. */
export const standIn = <Whole>(members: Partial<Whole>): Whole => members as Whole;
