#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/OnDemand.h"
#include "ui/sprite/UISprite.h"

namespace ui {

/// An item's or a skill's picture.
struct Icon {
    std::string name;  ///< of the sprite
    int type = 0;      ///< decides in which atlases it is looked for
    bool pixelPerfect = false;
};

/// Shows icons on sprites, and loads their atlases when they are needed.
///
/// A type has one atlas, or several whose names end in 0, 1, 2 and so on. What is shown while they load stays until
/// they have come. Main thread only.
class IconAtlasCache {
public:
    static constexpr core::OnDemand<IconAtlasCache> Instance{};

    void SetIconTypeAtlas(int iconType, const std::string& atlasBase) { iconTypeAtlas_[iconType] = atlasBase; }
    /// Where the icon lies in a further one of numbered atlases, `alternative` shows it in the sprite's place. Throws
    /// for a type without an atlas.
    void SetItemIcon(UISprite& sprite, const Icon& icon, UISprite* alternative = nullptr);
    /// It no longer waits for an icon. False where it didn't.
    bool RemoveSprite(const UISprite& sprite);
    /// Releases an atlas, and what was loaded with it when the last of these is cleared.
    void ClearIconAtlas(const std::string& atlasPath);

private:
    struct Waiting {
        engine::Handle<UISprite> sprite;
        Icon icon;
    };
    struct Request {
        std::vector<Waiting> waiting;
        std::vector<std::string> paths;
    };
    /// Ends the load when nobody refers to it any more.
    struct Load;
    struct Atlas {
        engine::Handle<UIAtlas> atlas;
        int findId = -1;
    };

    bool UpdateWaiting(const UISprite& sprite, const Icon& icon);
    bool TryApply(UISprite& sprite, const std::string& path, const Icon& icon, UISprite* alternative = nullptr);
    void BeginLoad(int iconType, const Waiting& first, std::vector<std::string> paths);
    void OnLoaded(int iconType, const std::shared_ptr<Request>& request, int uid);

    std::map<int, std::string> iconTypeAtlas_;
    std::map<int, std::shared_ptr<Request>> pending_;  ///< by type
    std::map<std::string, Atlas> atlases_;             ///< by path
    std::map<std::string, std::vector<std::shared_ptr<Load>>> loads_;
};

}  // namespace ui
