#pragma once

#include "resource/template/TemplateInstance.h"

namespace resource {

/// The tree of nodes that a template's instances are copied from.
///
/// It is built a little at a time and never wakes. Whoever made it ends it with Destroy, which the copies
/// outlive. Main thread only.
class TemplatePrototype {
public:
    /// Between two looks at the clock.
    static constexpr int NodesPerStep = 10, ItemsPerStep = 30;

    /// The name is for messages.
    TemplatePrototype(std::string name, std::shared_ptr<TemplateData> data)
        : name_(std::move(name)), data_(std::move(data)) {}

    /// One that stands already, and belongs to others: don't destroy it.
    TemplatePrototype(std::string name, const UIDataEntry& built);

    /// Goes on until `budget` seconds have passed since `start` in real time. True when the tree stands. Throws
    /// where the descriptions make no tree.
    bool BuildTemplateStep(double start, float budget);
    /// None before it stands.
    engine::Node* Root() const { return isBuilt_ ? context_->root.Get() : nullptr; }

    /// A copy with everything that each must have for itself. It is inactive, and belongs to the caller.
    engine::Node& MakeInstance(core::CameraLayer layer) const;

    /// The data, the objects by their numbers, and the numbers by the objects' own ids.
    UIDataEntry Entry() const;
    void Destroy();

private:
    /// Where copies have a node of the template, and what it means there.
    struct Place {
        int parent, child;  ///< a place before it, and which of its children it is
        int transformId = -1, objectId = -1;
        bool isBone = false;  ///< also of other nodes that stand below the bones
        int boneIndex = -1;
        struct Part {
            std::size_t place;  ///< among the node's components
            int id;
            NodeComponentType kind;
        };
        std::vector<Part> parts{};
    };

    void MakeNode(const NodeInst& description);
    void MakeComponent(ComponentInst& description);
    /// False when the time is up and so many items were done in this step.
    template <class List, class Make>
    bool Work(const List& list, std::size_t& next, int itemsAtLeast, Make make);
    void Register(int id, const engine::Object* object);
    void Survey(const engine::Transform& transform, int parent, int child);
    void FillCopy(InstantiateContext& context, core::CameraLayer layer, TemplateInstance& instance) const;

    const std::string name_;
    const std::shared_ptr<TemplateData> data_;
    std::shared_ptr<InstantiateContext> context_ = std::make_shared<InstantiateContext>();
    std::shared_ptr<std::unordered_map<int, int>> instanceIds_ = std::make_shared<std::unordered_map<int, int>>();

    double start_ = 0;
    float budget_ = 0;
    int itemsDone_ = 0;  ///< in this step
    std::size_t nextNode_ = 0, nextLink_ = 0, nextComponent_ = 0;
    bool isBuilt_ = false;
    std::vector<Place> places_;  ///< of all nodes that the copies need, parents first
};

}  // namespace resource
