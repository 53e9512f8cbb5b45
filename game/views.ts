/** Every scene, dialog and node view of the features. Put yours in: it is opened by its class's name. */
export const views = {};
