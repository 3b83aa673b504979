#pragma once

#include "resource/stored/ComponentInst.h"

namespace render {

/// How templates store a BillBoardBehaviour. For a component of another class there is none.
class BillBoardBehaviourConstructor : public resource::BehaviourDescConstructor {
    ENGINE_TYPE(BillBoardBehaviourConstructor);

public:
    int rotAxis = -1;  ///< a core::BillboardAxis; the template can't be built with any other number

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer,
                                   resource::InstantiateContext& context) override;

protected:
    bool CustomData(core::QelmarStream& stream) override;
};

}  // namespace render
