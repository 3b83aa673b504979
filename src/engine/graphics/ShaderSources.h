#pragma once

/// The programs behind all shader names, in GLSL ES 3.00. Properties of materials appear under their own
/// names; World, ViewProjection and the like come from the drawing code.
namespace engine::sources {

/// What every vertex shader starts with.
extern const char kVertexHead[];
extern const char kFragmentHead[];

extern const char kSurfaceVertex[], kSurfaceFragment[];      ///< models, static scenes, sprites, particles
extern const char kShadowVertex[], kShadowFragment[];        ///< a thing's shadow on the ground
extern const char kCharacterVertex[], kCharacterFragment[];  ///< five merged parts
extern const char kUiVertex[], kUiFragment[];
extern const char kMergedUiVertex[], kMergedUiFragment[];  ///< eight textures at once
extern const char kPanesVertex[], kPanesFragment[];        ///< many quads placed by arrays
extern const char kTrailVertex[];
extern const char kMergedEffectVertex[];
extern const char kImageVertex[], kImageFragment[];  ///< pictures from pictures

}  // namespace engine::sources
