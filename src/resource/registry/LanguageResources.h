#pragma once

namespace resource {

/// Lets the languages load their texts and fonts through the resource manager.
void FillLanguageHooks();
/// Gives back what they still hold.
void ClearLanguageHooks();

}  // namespace resource
