#pragma once

namespace sample {

/// These answer for parts that the client doesn't have yet, so that its templates and materials can be loaded.
/// Whoever brings those parts drops them.

/// Finds shaders and their properties by number. Before the client starts.
void ServeShaders();
/// Has the resource manager know models. Once it is there.
void ServeModels();

}  // namespace sample
