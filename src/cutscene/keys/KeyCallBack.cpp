/*
 * Turns a key type into the callback that carries out such keys, by searching a constant table of
 * factory functions. A row may hold a second factory, for cameras. A type without a row is logged
 * as an error and yields null, so the result has to be tested before use.
 */
#include "cutscene/keys/KeyCallBack.h"

#include "cutscene/keys/CameraKeys.h"
#include "cutscene/keys/FigureKeys.h"
#include "engine/log/Log.h"

namespace cutscene {
namespace {

using CallBackPtr = std::unique_ptr<KeyCallBack>;

template <class CallBack>
CallBackPtr MakeCallBack(KeyedItem& item) {
    return std::make_unique<CallBack>(item);
}

}  // namespace

CallBackPtr CreateKeyCallBack(CutSceneKeyType type, KeyedItem& item) {
    struct Row {
        CutSceneKeyType type;
        CallBackPtr (*make)(KeyedItem&);
        // Null where a camera needs nothing special: with ePosition it gets a CamPosKeyCallBack,
        // but with eScale the same ScaleKeyCallBack as other items.
        CallBackPtr (*makeForCamera)(KeyedItem&) = nullptr;
    };
    using enum CutSceneKeyType;
    static constexpr Row kRows[] = {
        {ePosition, &MakeCallBack<PosKeyCallBack>, &MakeCallBack<CamPosKeyCallBack>},
        {eScale, &MakeCallBack<ScaleKeyCallBack>},
        {eRotation, &MakeCallBack<RotKeyCallBack>, &MakeCallBack<CamRotKeyCallBack>},
        {eColor, &MakeCallBack<ColorKeyCallBack>},
        {eAnim, &MakeCallBack<AnimKeyCallBack>},
        {eEquip, &MakeCallBack<EquipKeyCallBack>},
        {eCamClip, &MakeCallBack<CamAnimClipKeyCallBack>},
        {eUIText1, &MakeCallBack<UITextKeyCallBack>},
        {eUIText2, &MakeCallBack<UITextKeyCallBack>},
    };
    for (const Row& row : kRows)
        if (row.type == type) return (item.IsCamera() && row.makeForCamera ? row.makeForCamera : row.make)(item);
    engine::Log::Error("CutSceneFactory.CreateKeyCallBack Invalid Type : " + std::to_string(static_cast<int>(type)));
    return nullptr;
}

}  // namespace cutscene
