#pragma once

namespace render {

/// Makes the classes of this folder known by name. New copies of templates get their option and, where they are
/// effects, what thins them out.
void RegisterSceneryTypes();

}  // namespace render
