export { HeroStep, ValhallaHeroStarUpCostItem, ValhallaStarUpItem } from './cells';
export { HeroRadar } from './HeroRadar';
export { ValhallaDecompose } from './ValhallaDecompose';
export { ValhallaDetailViewNew } from './ValhallaDetailViewNew';
export { ValhallaExchangeItem, ValhallaExchangeView } from './ValhallaExchangeView';
export { ValhallaHandBookDetailView, ValhallaHandBookHeroIcon, ValhallaHandBookView } from './ValhallaHandBook';
export { ValhallaHeroInfoItem } from './ValhallaHeroInfoItem';
export { ValhallaHeroStarUpView } from './ValhallaHeroStarUpView';
export { ValhallaResetView } from './ValhallaResetView';
