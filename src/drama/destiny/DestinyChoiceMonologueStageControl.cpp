/*
 * Keeps characters and background pictures by id and shows the ones asked for. Both have to be
 * registered before a switch can find them, and Initialize drops them all again.
 */
#include "drama/destiny/DestinyChoiceMonologueStageControl.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMonologueStageControl)

void DestinyChoiceMonologueStageControl::Initialize()
{
    _background->SetPicture(nullptr);
    // The member is emptied before the objects are destroyed, so it holds no handle to a dead one.
    for (const auto& [id, chara] : std::exchange(_mapChara, {}))
        if (chara)
            chara->Destroy();
    _mapBackground.clear();
}

void DestinyChoiceMonologueStageControl::RegisterChara(int64_t charaId, int64_t, const Ref<const Template>& chara)
{
    // Tested before Instantiate, so a repeated id makes no second object.
    if (charaId <= 0 || !chara || _mapChara.contains(charaId))
        return;
    const Handle<SceneObject> shown = Instantiate(chara, _charaRoot);
    UIUtil::SetDisplay(shown, false);
    _mapChara.emplace(charaId, shown);
}

void DestinyChoiceMonologueStageControl::RegisterBackground(int64_t backgroundId, const Ref<const Picture>& picture)
{
    _mapBackground.emplace(backgroundId, picture);
}

void DestinyChoiceMonologueStageControl::SwitchChara(int64_t charaId, int64_t)
{
    // An id that was not registered hides all characters.
    for (const auto& [id, chara] : _mapChara)
        UIUtil::SetDisplay(chara, id == charaId);
}

void DestinyChoiceMonologueStageControl::SwitchBackground(int64_t backgroundId)
{
    const auto found = _mapBackground.find(backgroundId);
    // An unknown id and a registered null picture end alike, with the image hidden.
    const auto picture = found == _mapBackground.end() ? nullptr : found->second;
    _background->SetPicture(picture);
    UIUtil::SetDisplay(_background, picture != nullptr);
}

} // namespace App
