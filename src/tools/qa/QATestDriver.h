#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <random>
#include <string>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/scene/Node.h"
#include "resource/items/ResourceRef.h"

namespace bridge {
class EngineBridge;
}
namespace core {
struct TouchState;
}
namespace object {
class DisplayObject;
}

namespace tools {

struct QATestCategory {
    int id;
    std::string label;
};
struct QATestCommand {
    std::string label;
    int id, category;
    std::string method;
};

/// Runs the tests of a catalogue in the running client: maps, a figure of its own and its clothes, effects, ways. Most
/// tell the log how it went.
///
/// Whoever shows the catalogue calls RunCommand with a method's name. The figure goes where one taps, once InitInput
/// has been called. All of it ends with the driver. Main thread only.
class QATestDriver {
public:
    using Argument = std::optional<std::string>;

    explicit QATestDriver(std::shared_ptr<bridge::EngineBridge> engine) : engine_(std::move(engine)) {}
    ~QATestDriver();
    QATestDriver(const QATestDriver&) = delete;
    QATestDriver& operator=(const QATestDriver&) = delete;

    static const std::vector<QATestCategory>& GetCategories();
    static const std::vector<QATestCommand>& GetCommands();
    void InitInput();
    /// The name decides alone. An unknown one is logged.
    void RunCommand(const std::string& label, int id, int category, const std::string& method,
                    const std::vector<std::string>& arguments = {});

    // ---- The commands. Each takes one text, which may be missing. ----

    void LoadAllCsvCheck(const Argument& argument);
    void LoadFloatString(const Argument& argument);
    void LoadScene1(const Argument& mapId);
    void LoadScene2(const Argument& mapId);
    void LoadRole(const Argument& displayId);
    void DestroyRole(const Argument&);
    void ChangeEquip(const Argument& equipment);
    void PlayEffect1(const Argument& name) { PlayEffect(0, name); }
    void PlayEffect2(const Argument& name) { PlayEffect(1, name); }
    /// Those that came when there was one of their kind already go first.
    void RemoveEffect(const Argument&);
    void FindPathBack(const Argument& speed);
    void FindPathCrossBlock(const Argument& argument);
    void FindPathLost(const Argument& argument);
    void TestError(const Argument&);
    void TestWait(const Argument&);

private:
    struct Effect {
        resource::ResourceRef resource;
        engine::Handle<engine::Node> node;
        ~Effect();
    };
    void PlayEffect(std::size_t slot, const Argument& name);
    void ShowEffect(std::size_t slot, const std::shared_ptr<Effect>& effect);
    void GoTo(engine::Vector3 screen);
    engine::Vector3 RandomPoint();
    /// None on a map where one can't stand anywhere.
    std::optional<engine::Vector3> RandomReachablePoint();

    std::shared_ptr<bridge::EngineBridge> engine_;
    std::shared_ptr<object::DisplayObject> role_;
    std::shared_ptr<Effect> effects_[2];
    std::vector<std::shared_ptr<Effect>> furtherEffects_, loadingEffects_;
    std::uint32_t touchState_ = 0;
    std::mt19937 random_{std::random_device()()};
};

}  // namespace tools
