/*
 * Keeps the materials of ended draw calls for later ones. A taker looks in the pool for its way of
 * clipping and gets a new material from Make where that has none. On return the pool decides
 * first, and only a material it accepts loses its textures and clip values. The three pools for
 * clip levels share one limit, while merged draw calls have a pool that makes nothing itself.
 */
#include "ui/draw/MaterialPools.h"

#include <array>
#include <map>

#include "engine/log/Log.h"
#include "ui/draw/UIDefaultAssets.h"

namespace ui {
namespace {

using engine::Handle;
using engine::Material;

/// Materials by the name of a shader.
class Pool {
public:
    Pool(std::size_t perName, std::size_t atMost) : perName_(perName), atMost_(atMost) {}

    // The one returned last goes out first. Handles whose material was destroyed meanwhile are
    // dropped on the way, and count_ goes down for them too.
    Material* Take(const std::string& name) {
        std::vector<Handle<Material>>& spare = materials_[name];
        while (!spare.empty()) {
            Material* material = spare.back().Get();
            spare.pop_back();
            --count_;
            if (material) return material;
        }
        return nullptr;
    }
    /// `others` lie in pools that share this one's limit.
    bool Return(Material* material, const std::string& name, std::size_t others = 0) {
        // A refused material stays with the caller, unchanged. Handles of destroyed materials
        // count towards both limits until Take drops them.
        if (!material || !material->GetShader() || name.empty() || count_ + others >= atMost_) return false;
        std::vector<Handle<Material>>& spare = materials_[name];
        if (spare.size() >= perName_) return false;
        spare.push_back(material);
        ++count_;
        return true;
    }
    void Clear() {
        for (auto& [name, spare] : std::exchange(materials_, {}))
            for (Handle<Material>& material : spare)
                if (material) engine::DestroyImmediate(material);
        count_ = 0;
    }
    std::size_t Count() const { return count_; }

private:
    std::map<std::string, std::vector<Handle<Material>>> materials_;
    std::size_t perName_, atMost_, count_ = 0;
};

// The first number limits one shader name, the second the whole pool: s_plain keeps up to 128 of a
// name and 256 altogether.
Pool s_plain(128, 256), s_masked(32, 64), s_merged(32, 128);
std::array<Pool, 3> s_clipped{Pool(32, 128), Pool(32, 128), Pool(32, 128)};

// Levels 1 and 2 have the first two pools; any other number leads to the third.
Pool& ClipPool(int clipLevels) {
    return s_clipped[clipLevels >= 1 && clipLevels <= 2 ? static_cast<std::size_t>(clipLevels) - 1 : 2];
}

Material* Make(const std::string& shaderName, const char* complaint, const std::string& name) {
    engine::Shader* shader = UIDefaultAssets::FindShader(shaderName);
    if (!shader) {
        engine::Log::Error(complaint + name);
        shader = UIDefaultAssets::DefaultShader();
    }
    return engine::Create<Material>(shader);
}

void ClearTextures(Material& material, std::initializer_list<const char*> names) {
    for (const char* name : names) material.SetTexture(name, nullptr);
}

}  // namespace

namespace UIDrawCallMaterialPool {

Material* TakeMaterial(const std::string& name) {
    Material* spare = s_plain.Take(name);
    return spare ? spare : Make(name, "未知的ui shader类型!", name);
}

Material* TakeClipMaterial(const std::string& name, int clipLevels) {
    // A number out of range is logged and passes the pools by, straight to Make. In range, name
    // "A" with 2 levels takes a spare one from the second pool, or else a new one with the shader
    // "Hidden/A 2".
    if (clipLevels < 1 || clipLevels > 3)
        engine::Log::Error("超过UI裁剪重数，最大上限，请联系引擎程序！" + name + "(" + std::to_string(clipLevels));
    else if (Material* spare = ClipPool(clipLevels).Take(name))
        return spare;
    return Make("Hidden/" + name + " " + std::to_string(clipLevels), "未知的ui shader类型!无法支持贴图遮罩！", name);
}

Material* TakeTextureClipMaterial(const std::string& name) {
    Material* spare = s_masked.Take(name);
    return spare ? spare
                 : Make("Hidden/" + name + " (TextureClip)",
                        "未知的ui shader类型!无法支持kq贴图遮罩，请联系引擎程序！！", name);
}

bool ReturnMaterial(Material* material, const std::string& name) {
    if (!s_plain.Return(material, name)) return false;
    // Done once the pool has it, so that a spare material doesn't hold on to textures.
    ClearTextures(*material, {"_MainTex", "_MainTex_Alpha"});
    return true;
}

bool ReturnClipMaterial(Material* material, const std::string& name, int clipLevels) {
    if (clipLevels > 3) return false;
    Pool& pool = ClipPool(clipLevels);
    // The limit of 128 holds for the three pools together: with 60, 40 and 28 in them, a return to
    // the first has 68 others, and 60 + 68 refuses it.
    std::size_t others = s_clipped[0].Count() + s_clipped[1].Count() + s_clipped[2].Count() - pool.Count();
    if (!pool.Return(material, name, others)) return false;
    ClearTextures(*material, {"_MainTex", "_MainTex_Alpha"});
    // Sets back as many levels as the material clips by, so that the next draw call doesn't begin
    // with the area of a former panel.
    for (int i = 0; i < clipLevels; ++i) {
        material->SetVector(ClipRange[i], {0, 0, 1, 1});
        material->SetVector(ClipArgs[i], {1000, 1000, 0, 1});
    }
    return true;
}

bool ReturnTextureClipMaterial(Material* material, const std::string& name) {
    if (!s_masked.Return(material, name)) return false;
    ClearTextures(*material, {"_ClipTex", "_MainTex", "_MainTex_Alpha"});
    material->SetVector(ClipRange[0], {0, 0, 1, 1});
    return true;
}

// Leaves the pool of merged draw calls alone, which has its own Clear.
void ClearAll() {
    s_masked.Clear();
    for (Pool& pool : s_clipped) pool.Clear();
    s_plain.Clear();
}

}  // namespace UIDrawCallMaterialPool

namespace MergerMaterialPool {

Material* TakeMaterial(const std::string& name) {
    return s_merged.Take(name);
}

bool ReturnMaterial(Material* material) {
    // The key is the shader's own full name, so a variant is asked for as "Hidden/A 2" and not as
    // "A". A null material gives an empty name, which the pool refuses.
    return s_merged.Return(material, material && material->GetShader() ? material->GetShader()->name : "");
}

void Clear() {
    s_merged.Clear();
}

}  // namespace MergerMaterialPool
}  // namespace ui
