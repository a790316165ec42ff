/*
 * Declares the panel on which one of two routes is picked and passed on through a callback.
 */
#pragma once
#include "book/routes/RedoRouteItem.hpp"
#include "quest/ending/WorldLayerResultSequence.hpp"

namespace App
{

// Both answers of a town are known: which of them counts.
class WorldLayerResultRedoSelect final : public QelComponent
{
public:
    void Setup(const WorldLayerResultData& resultData, const Callback<void(MstDestinyRouteTypeFlags)>& onClickOk);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnClickSwitch();
    void OnClickOk();
    void ShowSelected();

    Handle<Label> _textTitle;
    Handle<AppButton> _btnSwitch, _btnOk;
    Handle<SceneObject> _objSwitchA, _objSwitchB;
    Handle<RedoRouteItem> _redoA, _redoB;
    // Replaced by the current route in Setup; until then A counts as chosen.
    MstDestinyRouteTypeFlags _selectRoute = MstDestinyRouteTypeFlags::A;
    // Called at each press of OK without a check, so Setup has to come first.
    Callback<void(MstDestinyRouteTypeFlags)> _onClickOk;
};

} // namespace App
