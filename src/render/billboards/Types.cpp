/*
 * Registers the billboard components with the engine, and the stored form of one of them with the
 * resource system.
 */
#include "render/billboards/Types.h"

#include "render/billboards/BillBoardBehaviour.h"
#include "render/billboards/BillBoardConstructor.h"
#include "render/billboards/CombinedBillBoard.h"
#include "render/billboards/FacingParts.h"

namespace render {

void RegisterBillboardTypes() {
    engine::TypeOf<BillBoardBehaviour>();
    engine::TypeOf<CombinedBillBoard>();
    engine::TypeOf<CameraRotation>();
    engine::TypeOf<FaceCamera>();
    engine::TypeOf<PlatCamera>();
    engine::TypeOf<RotCamera>();
    // The constructor isn't a component, so it goes to a separate registry, under the number 545.
    resource::ComponentConstructors::Register<BillBoardBehaviourConstructor>(545);
}

}  // namespace render
