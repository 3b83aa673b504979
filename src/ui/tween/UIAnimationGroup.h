#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Curve.h"

/// Animations whose curves scripts stretch: a bar grows to any value, a path leads to any place.
///
/// A group holds animations by name. Each plays states of one or more animators. Each state can have curves of its own
/// that are built anew whenever a script gives them other values.
namespace ui {

enum class AnimationItemType : int { eFix = 0, ePartExtend = 1, eAllScale = 2 };

class MyUIAnimationItemBaseData : public engine::Record {
    ENGINE_TYPE(MyUIAnimationItemBaseData);
};

/// Stretches a curve as a whole.
class MyUIAnimationItemScaleData : public MyUIAnimationItemBaseData {
    ENGINE_TYPE(MyUIAnimationItemScaleData);

public:
    float valFrom = 0, valTo = 0;
    /// Where the curve begins and ends with the same value, these stretch it in their place.
    float timeScale = 0, speedScale = 0;
    bool isFixTime = false;   ///< it takes as long as before
    bool isFixSpeed = false;  ///< it moves as fast as before
};

/// The way to one key of a curve.
class MyUIAnimationSectionStruct : public engine::Record {
    ENGINE_TYPE(MyUIAnimationSectionStruct);

public:
    int extendKey = 0;  ///< the key's index, from 1
    float valTo = 0;
    /// Not 0: the way is that many times as long as before, wherever it leads.
    float timeScale = 0, speedScale = 0;
    bool isFixTime = false, isFixSpeed = false;
};

/// Kept for templates.
class MyUIAnimationSectionItemStruct : public engine::Record {
    ENGINE_TYPE(MyUIAnimationSectionItemStruct);
};

/// Moves single keys. What follows a key moves along.
class MyAnimationItemPartExtendData : public MyUIAnimationItemBaseData {
    ENGINE_TYPE(MyAnimationItemPartExtendData);

public:
    bool isStandard = false;  ///< the others of the state take their times from this one
    std::vector<std::shared_ptr<MyUIAnimationSectionStruct>> sections;

    /// Of several for one key, the last one. Null where there is none.
    const MyUIAnimationSectionStruct* FindSection(std::size_t key) const;
};

/// For tools that write animations. A module's name may follow after a comma.
struct UITypeNames {
    static constexpr const char* UISprite = "Tessark.CommonSystem.UICommon.UI.UISprite";
};
/// Numbers of theirs that the client doesn't read.
enum class UIDataConst : int { Data, Other };
enum class UIModeConst : int { None, First, Second, Third };

/// One property that a state moves.
class MyUIAnimationItemStruct : public engine::Record {
    ENGINE_TYPE(MyUIAnimationItemStruct);

public:
    using CurvePtr = std::shared_ptr<engine::Curve>;

    std::string path;          ///< below the animator's node
    std::string propertyName;  ///< of the component there
    std::string typeName;      ///< the component's class, see UITypeNames
    bool isFix = true, isAllScale = false, isPartExtend = false;
    AnimationItemType curType = AnimationItemType::eFix;
    std::shared_ptr<MyUIAnimationItemScaleData> scaleData;
    std::shared_ptr<MyAnimationItemPartExtendData> partExtendData;
    CurvePtr curves;
    CurvePtr targetCurve;  ///< as it was built last

    bool isStandard() const { return isPartExtend && partExtendData && partExtendData->isStandard; }
    /// Null for a class that nobody knows.
    const engine::Type* GetComponentType() const;
    CurvePtr BuildStandardCurve() const;
    void BuildTargetCurve(const CurvePtr& standard);
    const CurvePtr& GetPlayCurve() const { return isFix ? curves : targetCurve; }

    /// What the three flags say, where they differ from `curType`.
    AnimationItemType ResolveType() const;
    void SyncType();

private:
    void RescaleAll();
    void ExtendParts(const engine::Curve& standard);
};

/// One state of one animator.
class MyUIAnimationStruct : public engine::Record {
    ENGINE_TYPE(MyUIAnimationStruct);

public:
    engine::Handle<engine::Animator> animator;
    std::string clipName;
    std::vector<std::shared_ptr<MyUIAnimationItemStruct>> items;

    void Play();
    MyUIAnimationItemStruct* FindItem(const std::string& path, const std::string& propertyName) const;
    void Rebuild();
    /// Ends what Rebuild made.
    void Release();

private:
    engine::Handle<engine::AnimationClip> clip_;
    engine::Handle<engine::AnimatorOverrideController> override_;
};

class MyUIAnimation : public engine::Record {
    ENGINE_TYPE(MyUIAnimation);

public:
    std::string animationName;
    std::vector<std::shared_ptr<MyUIAnimationStruct>> m_animator;

    void Play();
    MyUIAnimationStruct* FindStruct(const std::string& clipName) const;
};

/// Names that mean nothing end a call without effect.
class MyUIAnimationGroup : public engine::Component {
    ENGINE_TYPE(MyUIAnimationGroup);

public:
    std::vector<std::shared_ptr<MyUIAnimation>> m_animations;
    std::shared_ptr<MyUIAnimationItemScaleData> testScale;      ///< kept for templates
    std::shared_ptr<MyAnimationItemPartExtendData> testExtend;  ///< the same

    void PlayUIAnim(const std::string& animationName);
    void SetUIAnimScaleData(const std::string& animationName, const std::string& clipName, const std::string& path,
                            const std::string& propertyName, std::shared_ptr<MyUIAnimationItemScaleData> data);
    void SetUIAnimPartExtendData(const std::string& animationName, const std::string& clipName, const std::string& path,
                                 const std::string& propertyName, std::shared_ptr<MyAnimationItemPartExtendData> data);
    MyUIAnimation* FindAnimation(const std::string& name) const;

    void OnDestroy() override;
};

}  // namespace ui
