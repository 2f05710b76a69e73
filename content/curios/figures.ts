/** People in the market street. */
export const figures = [1, 2, 3, 4, 5, 6].map((number) => `sp_curios_role_0${number}`);
