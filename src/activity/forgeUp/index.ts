export { ActivityArtifactForgeUpData, ArtifactForgeUpMain, ArtifactForgeUpProbability } from './ArtifactForgeUpMain';
export * from './feature';
