#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/enums/ModelParts.h"
#include "object/quads/CombineRecord.h"
#include "object/quads/CombineRenderer.h"
#include "resource/items/ResourceRef.h"

namespace object {

/// All quads of one type. The manager draws it once a frame; callers know its quads by number.
class CombineItemBase {
public:
    virtual ~CombineItemBase() = default;
    core::CombineType eType() const { return type_; }

    CombineRecordPool& Records() { return *records_; }
    virtual void Update() = 0;
    virtual void SetVisible(bool visible) = 0;

protected:
    CombineItemBase(core::CombineType type, std::unique_ptr<CombineRecordPool> records)
        : type_(type), records_(std::move(records)) {}

private:
    core::CombineType type_;
    std::unique_ptr<CombineRecordPool> records_;
};

/// The round shadows of figures. Beyond the first 100, a shadow waits until another one goes.
class CombineItem : public CombineItemBase {
public:
    explicit CombineItem(core::CombineType type = core::CombineType::eCT_Shadow);
    ~CombineItem() override;
    void Update() override;
    void SetVisible(bool visible) override;

private:
    void OnTextureLoaded();

    resource::ResourceRef texture_;
    engine::Value instance_;
    std::unique_ptr<BottomShadowObject> shadows_;  ///< once there is a texture
    bool isVisible_ = true;
};

/// Pictures on the screen, all of one texture, as UICombineSprite places them.
class ImageCombineItem : public CombineItemBase {
public:
    explicit ImageCombineItem(core::CombineType type);
    void SetTexture(engine::Handle<engine::Material> material);
    void Update() override;
    void SetVisible(bool visible) override { isVisible_ = visible; }
    /// Draw calls of the last frame.
    int SheetCount() const { return static_cast<int>(sheets_.Used()); }

private:
    engine::Handle<engine::Material> material_;
    CombineSheets<UICombineSprite> sheets_;
    bool isVisible_ = true;
};

/// One picture on the screen with a texture of its own. Places are corner, width and height, from -1 to 1 with y
/// growing upwards.
class QuadCombineObject : public CombineRenderer {
public:
    /// `isSelfManaged`: it isn't shown and hidden with the others.
    QuadCombineObject(engine::Handle<engine::Texture> texture, bool isSelfManaged);

    CombineRecord record{{0, 0, 1, 1}, {0, 0, 1, 1}};
    const bool isSelfManaged;
    void Update();
    /// The option component of its node keeps it as `extra`.
    void SetTag(int tag);
};

}  // namespace object
