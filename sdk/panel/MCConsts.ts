export const MCConsts = {
  /** The entry of the city picker that ends the simulation. */
  COP_CITY_ID_2_NAME: { '': '关闭城市模拟' } as Record<string, string>,
};
