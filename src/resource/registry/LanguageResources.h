#pragma once

namespace resource {

/// Lets the languages load their texts and fonts through the resource manager.
void ServeLanguages();
/// Gives back what they still hold.
void StopServingLanguages();

}  // namespace resource
