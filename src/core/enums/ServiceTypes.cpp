/*
 * Checks numbers for start-up states, pool kinds, wait results and task states, and names
 * execution codes. The first two replace bad input with a fixed value; the other three throw
 * through OrRaise.
 */
#include "core/enums/ServiceTypes.h"

#include "core/enums/EnumTable.h"

namespace core {

InitState InitStateUtil::FromInt(int value) {
    InitState state = InRange(value, InitState::eUnInit, InitState::eInited).value_or(InitState::eUnInit);
    // 4 lies within the range but isn't accepted as a number, so it starts again from eUnInit.
    return state == InitState::eListenAdded ? InitState::eUnInit : state;
}

PoolObjectType PoolObjectTypeUtil::FromInt(int value) {
    // 0 to 10 are accepted as a block; above that only the three kinds listed below are, so 15
    // passes but 11 gives eMaxPoolObject.
    if (auto kind = InRange(value, PoolObjectType::eRenderState, PoolObjectType::eLong)) return *kind;
    for (PoolObjectType kind :
         {PoolObjectType::eElementLocation, PoolObjectType::eObjectCacheNode, PoolObjectType::eOutPoolObject})
        if (value == static_cast<int>(kind)) return kind;
    return PoolObjectType::eMaxPoolObject;
}

WaitResult WaitResultUtil::FromInt(int value) {
    // The range starts below zero: -1 is a valid result, not a miss.
    return OrRaise(InRange(value, WaitResult::eSF_Error, WaitResult::eSF_Ok));
}

std::string_view ExecCodeUtil::ToName(ExecCode code) {
    static constexpr EnumName<ExecCode> kNames[] = {
        {ExecCode::eEC_Stop, "stop"}, {ExecCode::eEC_OK, "ok"}, {ExecCode::eEC_Wait, "wait"}};
    return OrRaise(FindName(kNames, code));
}

TaskState TaskStateUtil::FromInt(int value) {
    return OrRaise(InRange(value, TaskState::eTS_Unstart, TaskState::eTS_Cancel));
}

}  // namespace core
