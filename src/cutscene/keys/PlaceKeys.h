#pragma once

#include "cutscene/keys/KeyCallBack.h"

namespace cutscene {

/// Moves an item from point to point, straight or on a curve, with halts on the way.
class PosKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    void KeyEnter(const CutSceneKeyBase& key) override;
    void KeyUpdate(float time, float factor) override;

private:
    /// The part of the way that lies behind it. It doesn't grow while the item halts.
    float MoveFactor(float time) const;
    void Move(float part) const;
    void FaceTangent(engine::Transform& target, engine::Vector3 tangent) const;

    const CutScenePositionKey *key_ = nullptr, *next_ = nullptr;
};

/// Turns an item to angles, or to a role.
class RotKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    void KeyEnter(const CutSceneKeyBase& key) override;
    void KeyUpdate(float time, float factor) override;

protected:
    /// It is the current one from now on.
    void Take(const CutSceneRotateKey& key);
    void LookAtRole(float time);

private:
    const CutSceneRotateKey *key_ = nullptr, *next_ = nullptr;
    const CutSceneRoleInfo* role_ = nullptr;  ///< that it looks at
    bool hasLookedAtEnd_ = false;             ///< of the role, which has gone since
};

class ScaleKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    void KeyEnter(const CutSceneKeyBase& key) override;
    void KeyUpdate(float time, float factor) override;

private:
    const CutSceneScaleKey *key_ = nullptr, *next_ = nullptr;
};

/// Colours don't change yet.
class ColorKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    void KeyEnter(const CutSceneKeyBase& key) override;
};

/// Scripts write the texts of windows themselves.
class UITextKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    void KeyEnter(const CutSceneKeyBase&) override {}
};

/// How one gets from one value to the next. `part` may lie outside 0 to 1.
inline engine::Vector3 Blend(CutSceneTransitionMode mode, engine::Vector3 from, engine::Vector3 to, float part) {
    if (mode == CutSceneTransitionMode::eSmooth) return engine::Lerp(from, to, part);
    return mode == CutSceneTransitionMode::eLazy ? from : to;
}

}  // namespace cutscene
