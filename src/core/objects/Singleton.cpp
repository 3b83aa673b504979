#include "core/objects/Singleton.h"

#include "core/log/Errors.h"

namespace core {

ENGINE_DEFINE(Singleton, engine::Record, "Tessark.CommonSystem.Core.Singleton") {}
ENGINE_DEFINE(PlainSingleton, Singleton, "Tessark.CommonSystem.Core.PlainSingleton") {}

Singleton::Singleton(bool autoUpdate, int updateOrder, int singletonType)
    : autoUpdate_(autoUpdate),
      lowRate_(updateOrder >= eOutBegine && updateOrder <= eOutEnd),
      singletonType_(singletonType),
      updateOrder_(updateOrder) {}

void Singleton::InitSingleton() {
    throw AbstractMethodError();
}
void Singleton::UnInitSingleton() {
    throw AbstractMethodError();
}

}  // namespace core
