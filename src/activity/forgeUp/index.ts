export { ActivityArtifactForgeUpData, ArtifactForgeUpMain, ArtifactForgeUpProbability } from './ArtifactForgeUpMain';
