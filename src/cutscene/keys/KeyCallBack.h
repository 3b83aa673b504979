#pragma once

#include <memory>

#include "cutscene/keys/KeyedItem.h"

namespace cutscene {

/// Makes the keys of one type act on their item.
///
/// Whoever plays the item calls KeyEnter with each key that is reached, of several at once with the latest, and then
/// KeyUpdate in each frame. `factor` is how far the next key is reached: 0 at the key, 1 at the next. KeyExit comes
/// before the next KeyEnter. Keys outlive their callback.
class KeyCallBack {
public:
    explicit KeyCallBack(KeyedItem& item) : item_(item) {}
    KeyCallBack(const KeyCallBack&) = delete;
    virtual ~KeyCallBack() = default;

    virtual void KeyEnter(const CutSceneKeyBase& key) = 0;
    virtual void KeyUpdate(float /*time*/, float /*factor*/) {}
    virtual void KeyExit() {}
    virtual void KeyPause() {}
    virtual void KeyResume() {}

protected:
    engine::Transform* Target() const {
        engine::Node* node = item_.gameObject.Get();
        return node ? &node->GetTransform() : nullptr;
    }

    KeyedItem& item_;
};

/// None for an unknown type, which is logged.
std::unique_ptr<KeyCallBack> CreateKeyCallBack(CutSceneKeyType type, KeyedItem& item);

}  // namespace cutscene
