/*
 * Stores named number lists for the passes of effects and writes a pass out as one line of text.
 * Get finds a pass by place and number and grows the nested vectors as needed; Set replaces a list
 * or appends it, so names stay unique and keep their first order. No drawing happens here.
 */
#include "render/posteffect/PostEffectPass.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace render {

void PostEffectPass::Set(Lists& lists, const std::string& name, std::vector<float> values) {
    const auto known = std::find_if(lists.begin(), lists.end(), [&](const auto& list) { return list.first == name; });
    if (known == lists.end())
        lists.emplace_back(name, std::move(values));
    else
        known->second = std::move(values);
}

std::string PostEffectPass::ToString() const {
    const std::string head = std::to_string(id);
    std::string text;
    for (std::size_t i = 0; i < textureIds.size(); ++i)
        text += head + "^tex^" + std::to_string(i) + "^" + std::to_string(textureIds[i]) + "&";
    text += head + "^target^" + engine::ToText(target[0]) + "^" + engine::ToText(target[1]) + "&";
    // Both groups carry the tag float4; only the mark after the name, ^v or ^f, tells them apart.
    for (const auto& [lists, mark] : {std::pair(&vectors, "^v"), std::pair(&floats, "^f")})
        for (const auto& [name, values] : *lists) {
            text += head + "^float4^" + name + mark;
            for (float value : values) text += "^" + engine::ToText(value);
            text += "&";
        }
    return text;
}

PostEffectPass* PostEffectPasses::Get(int place, int pass) {
    constexpr int kPlaces = 100, kPasses = 20;
    auto refuse = [](const char* text, int number) -> PostEffectPass* {
        engine::Log::Error(text + std::to_string(number));
        return nullptr;
    };
    if (place < 0 || place >= kPlaces) return refuse("PostEffect数据下标太大:", place);
    if (pass < 0 || pass >= kPasses) return refuse("PostEffect Pass数据下标太大:", pass);
    if (passes_.size() <= static_cast<std::size_t>(place)) passes_.resize(static_cast<std::size_t>(place) + 1);
    std::vector<PostEffectPass>& own = passes_[static_cast<std::size_t>(place)];
    // Get(3, 2) on an empty store makes places 0 to 3, and passes 0 to 2 of place 3. A later call
    // for a higher pass of the same place can move the passes, so the returned pointer must not be
    // kept across calls.
    if (own.size() <= static_cast<std::size_t>(pass)) own.resize(static_cast<std::size_t>(pass) + 1);
    return &own[static_cast<std::size_t>(pass)];
}

}  // namespace render
