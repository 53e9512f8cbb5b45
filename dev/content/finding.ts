/** A fault in the content. One that names something not made yet can wait on the list of such things. */
export interface Finding {
  text: string;
  missing?: string;
}

export const fault = (text: string): Finding => ({ text });
export const missing = (thing: string, where: string): Finding => ({
  text: `${where}: ${thing} is missing`,
  missing: thing,
});
