/*
 * Reads the axis of a billboard from a template's stream, then sets it on each component built
 * from that template. CustomData has to run before Instantiate, which uses the number it stored.
 */
#include "render/billboards/BillBoardConstructor.h"

#include "render/billboards/BillBoardBehaviour.h"
#include "resource/stored/Transfer.h"

namespace render {

ENGINE_DEFINE(BillBoardBehaviourConstructor, resource::BehaviourDescConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.BillBoardBehaviourConstructor") {}

bool BillBoardBehaviourConstructor::CustomData(core::QelmarStream& stream) {
    resource::Transfer(stream, rotAxis);
    return true;
}

engine::Component* BillBoardBehaviourConstructor::Instantiate(engine::Node& node, core::CameraLayer layer,
                                                              resource::InstantiateContext& context) {
    // The base makes the component. If that is no BillBoardBehaviour, the result is null.
    auto* board = dynamic_cast<BillBoardBehaviour*>(BehaviourDescConstructor::Instantiate(node, layer, context));
    if (board) board->m_uRotAxis = core::BillboardAxisUtil::FromInt(rotAxis);
    return board;
}

}  // namespace render
