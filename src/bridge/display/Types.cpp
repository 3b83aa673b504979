/*
 * Registers MovieDisplay and provides the service through which film code gets the player for a
 * picture in a window.
 */
#include "bridge/display/Types.h"

#include "bridge/display/MovieDisplay.h"
#include "core/questions/TemplateProxy.h"
#include "engine/scene/Node.h"
#include "media/movie/MoviePlayHelper.h"
#include "ui/sprite/UITexture.h"

namespace bridge {

namespace {

class WindowFilms : public media::MovieDisplays {
public:
    engine::VideoPlayer* FindPlayer(int findId, int componentIndex) override {
        engine::Node* node = core::Ask<core::TemplateProxy>().GetBoundNode(findId, componentIndex, false);
        // Only a node with a UITexture can show a film, so others get no MovieDisplay. A repeated
        // request finds the one added before.
        if (!node || !node->GetComponent<ui::UITexture>()) return nullptr;
        return &node->GetOrAddComponent<MovieDisplay>()->Player();
    }

private:
    core::Provided<media::MovieDisplays> provided_{*this};
};

}  // namespace

void RegisterDisplayTypes() {
    engine::TypeOf<MovieDisplay>();
    // Being static, it stays on offer until the program ends, and a second call makes no second
    // one.
    static WindowFilms films;
}

}  // namespace bridge
