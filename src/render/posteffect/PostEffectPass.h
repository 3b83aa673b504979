#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {
class RenderTexture;
}

namespace render {

/// Named lists of numbers that somebody gave to one pass of an effect. Effects don't read them.
struct PostEffectPass {
    using Lists = std::vector<std::pair<std::string, std::vector<float>>>;

    int id = 0;
    std::vector<int> textureIds;
    float target[2] = {1, 1};
    Lists vectors, floats;

    /// In place of the list with that name.
    static void Set(Lists& lists, const std::string& name, std::vector<float> values);
    /// "0^tex^0^7&0^target^1^1&0^float4^_Power^f^2&"
    std::string ToString() const;
};

/// Where a pass would draw. It has no picture: effects draw into their camera's.
struct PostEffectTarget {
    explicit PostEffectTarget(std::string_view /*name*/) {}
    engine::RenderTexture* Target() const { return nullptr; }
    void SetTarget(engine::RenderTexture*) {}
};

/// The passes of a world's effects, by the effect's place among them and by number.
class PostEffectPasses {
public:
    /// Makes it at first. Null, and logged, from place 100 and pass 20 on.
    PostEffectPass* Get(int place, int pass);

private:
    std::vector<std::vector<PostEffectPass>> passes_;
};

}  // namespace render
