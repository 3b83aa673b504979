#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "resource/items/ResourceRef.h"

namespace tools {

namespace EffectMakeHelper {
/// Files of that ending below a folder of the application's data, sorted. Relative ones begin with "Assets".
std::vector<std::string> FindFiles(const std::string& folder, std::string_view extension, bool relative);
}  // namespace EffectMakeHelper

/// Shows one thing after another: the first after a second, then each for `m_ShowTime` seconds, and after the last one
/// nothing for as long. The space key logs the name of what is shown.
class ShowInTurn : public engine::Component {
    ENGINE_TYPE(ShowInTurn);

public:
    float m_ShowTime = 1;
    int m_Index = 0;  ///< of the next one

    void UpdateShow();
    void Start() override;
    void Update() override;

protected:
    virtual void Prepare() {}
    virtual int Count() const { return 0; }
    virtual void Show(int /*index*/) {}
    virtual void Hide() {}
    /// Empty while there is nothing.
    virtual std::string ShownName() const { return ""; }

private:
    double next_ = 0;
};

/// The children of its node.
class TskShow : public ShowInTurn {
    ENGINE_TYPE(TskShow);

protected:
    void Prepare() override;
    int Count() const override { return static_cast<int>(children_.size()); }
    void Show(int index) override;
    void Hide() override;
    std::string ShownName() const override { return shown_ ? shown_->name : ""; }

private:
    std::vector<engine::Handle<engine::Node>> children_;
    engine::Handle<engine::Node> shown_;
};

/// A template that is loaded by the name of its file, and shown as soon as it is there.
class ShownTemplate {
public:
    ~ShownTemplate() { Hide(); }
    void Show(const std::string& path, engine::Vector3 offset);
    void Hide();
    std::string Name() const { return node_ ? node_->name : ""; }

private:
    resource::ResourceRef resource_;
    engine::Handle<engine::Node> node_;
};

/// The templates of a folder.
class TskOrderLoad : public ShowInTurn {
    ENGINE_TYPE(TskOrderLoad);

public:
    std::string m_ObjPath = "Resources/skill";

    void OnDestroy() override { Hide(); }

protected:
    void Prepare() override;
    int Count() const override { return static_cast<int>(paths_.size()); }
    void Show(int index) override { shown_.Show(paths_[static_cast<std::size_t>(index)], {}); }
    void Hide() override { shown_.Hide(); }
    std::string ShownName() const override { return shown_.Name(); }

private:
    std::vector<std::string> paths_;
    ShownTemplate shown_;
};

/// The templates of two folders side by side, to compare two versions of the same effects.
class TskCompare : public ShowInTurn {
    ENGINE_TYPE(TskCompare);

public:
    std::string m_ObjPath1 = "Resources/skill", m_ObjPath2 = "Resources/skill1";

    void OnDestroy() override { Hide(); }

protected:
    void Prepare() override;
    int Count() const override { return static_cast<int>(paths_[0].size()); }
    void Show(int index) override;
    void Hide() override;
    std::string ShownName() const override { return shown_[0].Name(); }

private:
    std::vector<std::string> paths_[2];
    ShownTemplate shown_[2];
};

}  // namespace tools
