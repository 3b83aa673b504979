#pragma once

namespace core {

/// Stands for the render device where services are told of it. It does nothing.
class RenderContext {
public:
    void Run() {}
};

}  // namespace core
