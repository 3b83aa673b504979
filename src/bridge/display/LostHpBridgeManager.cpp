/*
 * Loads the template "pre_fightword", derives a number from each sprite name in its atlas, gives
 * the numbered sprites to FloatStringManager and then tells the scripts. s_progress controls the
 * order: SetFlowEffect goes from eNone to eLoading, OnLoaded goes on to eDone, and a failed load
 * returns to eNone so that a later call can try again.
 */
#include "bridge/display/LostHpBridgeManager.h"

#include <utility>
#include <vector>

#include "bridge/engine/ServiceOf.h"
#include "engine/strings/Convert.h"
#include "object/floating/FloatStringManager.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/sprite/UIAtlas.h"
#include "ui/templates/UIResManager.h"

namespace bridge {

std::shared_ptr<LostHpBridgeManager> LostHpBridgeManager::Ins() {
    if (!_instance) _instance = std::make_shared<LostHpBridgeManager>();
    return _instance;
}

bool LostHpBridgeManager::SetFlowEffect(int callback) {
    if (s_progress != Progress::eNone) return false;
    auto& windows = ServiceOf<ui::UIResManager>();
    // Must come before CreateUIByName, which may finish or fail within the call. Set afterwards,
    // it would overwrite eDone or eNone.
    s_progress = Progress::eLoading;
    engine::Node* object = windows.CreateUIByName(
        "pre_fightword",
        {.callback = &OnLoaded, .userValue = callback, .onFailed = [] { s_progress = Progress::eNone; }});
    if (object) OnLoaded(object, callback, {});
    return true;
}

void LostHpBridgeManager::OnLoaded(const engine::Value& object, int callback, const engine::Value&) {
    // A load that ends within the call tells of it twice.
    if (std::exchange(s_progress, Progress::eDone) == Progress::eDone) return;
    engine::Object* loaded = object.AsObject().Peek();
    if (loaded && loaded->GetType().Is(engine::TypeOf<engine::Node>())) {
        auto& node = static_cast<engine::Node&>(*loaded);
        if (auto* atlas = node.GetComponent<ui::UIAtlas>()) TakeGlyphs(*atlas);
        node.SetActive(false);
    }
    script::LuaCallbackQueue::AddIntArrayCallback(callback, {callback});
}

// Splits the name at '_' and combines the third and fourth parts. If the scripts number "crit" as
// 3, "pre_fightword_crit" gives 300, "pre_fightword_crit_7" 307, '+' 310 and '-' 311. The first
// two parts aren't compared with anything; names with fewer than three or more than four parts
// give 0.
int LostHpBridgeManager::GlyphKey(const std::string& spriteName) {
    std::vector<std::string> parts(1);
    for (char c : spriteName) {
        if (c == '_')
            parts.emplace_back();
        else
            parts.back() += c;
    }
    if (parts.size() != 3 && parts.size() != 4) return 0;
    const int word = script::CsCallLuaMgr::GetFightResultKeyByType(parts[2]);
    if (parts.size() == 3) return 100 * word;
    const std::string& digit = parts[3];
    if (digit == "+") return 100 * word + 10;
    if (digit == "-") return 100 * word + 11;
    // The digit 0 takes 12, because 100 * word + 0 is already the key of the word itself.
    if (digit == "0") return 100 * word + 12;
    return 100 * word + (digit == "TRUE" ? 1 : engine::ParseNumber<int>(digit).value_or(0));
}

void LostHpBridgeManager::TakeGlyphs(ui::UIAtlas& atlas) {
    const engine::Texture* texture = atlas.texture();
    // The texture's size is needed for each glyph. Without a texture, the sprites set earlier stay
    // as they are.
    if (!texture) return;
    object::FloatSpriteList glyphs;
    for (const auto& sprite : atlas.spriteList()) {
        const int key = GlyphKey(sprite->name);
        if (key == 0) continue;
        auto glyph = std::make_shared<object::FloatSpriteInfo>();
        glyph->SetSprite(key, sprite, texture->Width(), texture->Height());
        glyphs.push_back(std::move(glyph));
    }
    ServiceOf<object::FloatStringManager>().SetImageSprites(glyphs, atlas.spriteMaterial(),
                                                            core::CombineType::eCT_ImageTrans);
}

}  // namespace bridge
