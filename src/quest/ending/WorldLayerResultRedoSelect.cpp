/*
 * Lets the player choose between route A and route B of a world layer. Setup fills both route
 * items and starts from the current route; the switch button and a tap on the other item both go
 * through OnClickSwitch. _selectRoute is the single state, and ShowSelected derives the whole
 * display from it. OK hands the route to the callback given to Setup.
 */
#include "quest/ending/WorldLayerResultRedoSelect.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/QueryContext.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldLayerResultRedoSelect)

using Route = MstDestinyRouteTypeFlags;

void WorldLayerResultRedoSelect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textTitle, _btnSwitch, _btnOk, _objSwitchA, _objSwitchB, _redoA, _redoB));
}

void WorldLayerResultRedoSelect::WhenCreated()
{
    // The buttons' own sounds are muted because both handlers play a cue themselves; otherwise two
    // would be heard for one press.
    for (const auto& button : {_btnSwitch, _btnOk})
        UIUtil::SetButtonSeMute(button, true);
    UIUtil::AddListener(_btnSwitch, {this, &WorldLayerResultRedoSelect::OnClickSwitch});
    UIUtil::AddListener(_btnOk, {this, &WorldLayerResultRedoSelect::OnClickOk});
}

void WorldLayerResultRedoSelect::Setup(const WorldLayerResultData& resultData, const Callback<void(Route)>& onClickOk)
{
    _onClickOk = onClickOk;
    _selectRoute = resultData.CurrentRoute;
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(resultData.WorldLayerId);
    UIUtil::SetText(_textTitle,
        Message::Get(
            MstMessageTypeEnum::ChoseLayerDestiny, {std::string(FieldOf(layer, &MstWorldLayerRecord::LayerName))}));
    const auto show = [&](RedoRouteItem* item, Route route)
    {
        const auto onTap = [this](Route tapped)
        {
            // With A chosen, a tap on A does nothing and a tap on B switches. There are only two
            // routes, so switching always lands on the one that was tapped.
            if (tapped != _selectRoute)
                OnClickSwitch();
        };
        item->Initialize({.WorldLayer = layer, .RouteType = route, .IsButtonEnabled = true}, {this, onTap});
    };
    show(_redoA, Route::A);
    show(_redoB, Route::B);
    ShowSelected();
}

void WorldLayerResultRedoSelect::ShowSelected()
{
    UIUtil::SetDisplay(_objSwitchA, _selectRoute == Route::A);
    UIUtil::SetDisplay(_objSwitchB, _selectRoute == Route::B);
    _redoA->SetDisplay(_selectRoute == Route::A, Route::A);
    _redoB->SetDisplay(_selectRoute == Route::B, Route::B);
}

void WorldLayerResultRedoSelect::OnClickSwitch()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Tap);
    _selectRoute = RedoRouteItem::Other(_selectRoute);
    ShowSelected();
}

void WorldLayerResultRedoSelect::OnClickOk()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Tap);
    // The choice is only reported. The screen stays as it is, so the player can choose again if
    // the caller turns the route down.
    _onClickOk(_selectRoute);
}

} // namespace App
