/*
 * Keeps pictures that were given up until a sweep finds no UITexture with them, and destroys them
 * then.
 */
#include "ui/templates/ReleasedPictures.h"

#include <unordered_set>
#include <vector>

#include "ui/sprite/UITexture.h"

namespace ui {
namespace {
std::vector<engine::Handle<engine::Texture2D>> s_pictures;
}  // namespace

void ReleasedPictures::Add(engine::Handle<engine::Texture2D> picture) {
    if (picture) s_pictures.push_back(picture);
}

void ReleasedPictures::Sweep() {
    if (s_pictures.empty()) return;
    std::unordered_set<const engine::Object*> shown;
    for (const UITexture* widget : engine::FindObjects<UITexture>()) shown.insert(widget->mTexture.Get());
    std::erase_if(s_pictures, [&](engine::Handle<engine::Texture2D> picture) {
        // Widgets without a picture put null in the set; without the first test, a picture already
        // gone would match it and stay listed.
        if (picture && shown.contains(picture.Get())) return false;
        engine::Destroy(picture);
        return true;
    });
}

}  // namespace ui
