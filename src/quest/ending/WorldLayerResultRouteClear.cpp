/*
 * Runs the screens that follow a cleared route. Setup fills in titles and characters, and IsReady
 * tells when the visible characters have loaded. Play shows the gate of the current route and, if
 * both routes are done, the joint gate and the choice of route. It returns that choice, or Invalid
 * if there was none to make. Each screen is exchanged behind the loading screen, which is still up
 * when Play returns.
 */
#include "quest/ending/WorldLayerResultRouteClear.hpp"

#include "audio/AudioManager.hpp"
#include "book/routes/RedoDialogContent.hpp"
#include "core/Message.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "results/ResultWorldLayerBondUpCharaListItem.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldLayerResultRouteClear)

using Route = MstDestinyRouteTypeFlags;
using Words = MstMessageTypeEnum;

void WorldLayerResultRouteClear::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_objGateBlue, _objGateRed, _objGateBlueAndRed, _objBgTitle, _objTitle, _objChara, _objEff, _textTitles,
            _textSubTitle, _animBgTitle, _animTitle, _redoSelect, _charaListItems, _tapScreen, _redoDialogContent));
}

void WorldLayerResultRouteClear::Setup(const WorldLayerResultData& resultData)
{
    _resultData = resultData;
    // Everything starts hidden; Play and ShowComplete bring the parts in one by one. The character
    // group is the exception, as SetupCharas turns it on again at the end.
    for (const auto& object : {_objGateBlue, _objGateRed, _objGateBlueAndRed, _objTitle, _objEff, _objChara})
        UIUtil::SetDisplay(object, false);
    UIUtil::SetDisplay(_redoSelect, false);

    const auto layer = Master().Get<MstWorldLayerRecord>().Get(resultData.WorldLayerId);
    SetTitleText(Message::Get(Words::LayerTraverse, {std::string(FieldOf(layer, &MstWorldLayerRecord::LayerName))}));
    UIUtil::SetText(_textSubTitle,
        Message::Get(resultData.KeyCharaDramaCompleted ? Words::KeyCharaDramaComplete : Words::LayerClear));
    SetupCharas();
}

void WorldLayerResultRouteClear::SetTitleText(const std::string& title)
{
    for (const auto& label : _textTitles)
        UIUtil::SetText(label, title);
}

// ---- who stood for the answers

void WorldLayerResultRouteClear::SetupCharas()
{
    using Item = ResultWorldLayerBondUpCharaListItem;
    // An empty list unless the key characters' stories are complete; then all items below are
    // switched off.
    auto charas = _resultData.KeyCharaDramaCompleted ? _resultData.KeyCharaIds : List<int64_t>::Empty();
    std::ranges::sort(charas);
    // If there are more characters than places, the lowest ids are left out: with 8 ids and 6
    // items 2 are skipped, and the items show the third to the eighth.
    const size_t skipped = charas.size() - std::min(charas.size(), _charaListItems.size());
    const auto& styles = Master().Get<MstPlayerStyleRecord>();
    // The first three items face one way and those from index 3 on the other. Items without a
    // character are hidden, which also takes them out of IsReady and ShowCharas.
    for (size_t i = 0; i < _charaListItems.size(); ++i)
    {
        const bool isUsed = skipped + i < charas.size();
        UIUtil::SetDisplay(_charaListItems[i], isUsed);
        if (isUsed)
            _charaListItems[i]->Initialize(
                {.StyleId = FieldOf(GetStyleRecordByCharaId(styles, charas[skipped + i]), &MstPlayerStyleRecord::Id),
                    .Mode = i > 2 ? Item::DispMode::Right : Item::DispMode::Left});
    }
    UIUtil::SetDisplay(_objChara, true); // pictures are asked for once somebody can be seen
}

// A hidden item never starts loading a character and counts as ready, so with no characters at all
// this is true at once.
bool WorldLayerResultRouteClear::IsReady() const
{
    return std::ranges::all_of(_charaListItems,
        [](const auto& item) { return !item->GetSceneObject()->IsActive() || item->IsLoadFinished(); });
}

void WorldLayerResultRouteClear::ShowCharas()
{
    UIUtil::SetDisplay(_objChara, true);
    // The delay grows from the middle outwards by 0.05 seconds a place. With six items half is 3,
    // and the delays are 0.10, 0.05, 0, 0, 0.05 and 0.10.
    const int half = int(_charaListItems.size() / 2);
    for (int i = 0; i < int(_charaListItems.size()); ++i) // the inner ones first
        if (_charaListItems[size_t(i)]->GetSceneObject()->IsActive())
            _charaListItems[size_t(i)]->StartAnimIn(float(i < half ? half - 1 - i : i - half) * 0.05f);
}

// ---- one door, then both

Reply<MstDestinyRouteTypeFlags> WorldLayerResultRouteClear::Play()
{
    const bool isWhole = _resultData.KeyCharaDramaCompleted;
    // Setup left the group on so that its pictures could load; it is hidden before the loading
    // screen lifts and comes back in ShowCharas, with its animation.
    UIUtil::SetDisplay(_objChara, false);
    UIUtil::SetDisplay(_objBgTitle, true);
    UIUtil::SetDisplay(_objGateBlue, _resultData.CurrentRoute == Route::A);
    UIUtil::SetDisplay(_objGateRed, _resultData.CurrentRoute == Route::B);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield Seconds{0.65f};
    co_yield UIUtil::WaitForNormalizedTime(_animBgTitle, "Default");
    if (isWhole)
        ShowCharas();
    AudioManager::PlaySe(isWhole ? SeMap::BundleCue::Se_Complete_WorldLayer : SeMap::BundleCue::Se_Clear_WorldLayer);
    UIUtil::SetDisplay(_objTitle, true);
    UIUtil::SetDisplay(_objEff, true);
    co_yield WaitForTap();
    // As long as only one route is done there is nothing to choose, and Invalid tells the caller
    // so.
    if (!_resultData.RouteCompleted)
        co_return Route::Invalid;
    co_yield ShowComplete();
    co_return co_await AskRoute();
}

// The loading screen stands afterwards.
Routine WorldLayerResultRouteClear::WaitForTap()
{
    // The tap screen comes up only after two seconds, so a hasty tap can't skip the title. It is
    // dismissed once the loading screen covers everything.
    co_yield Seconds{2};
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    _tapScreen->Dismiss(false);
}

Routine WorldLayerResultRouteClear::ShowComplete()
{
    // The loading screen from WaitForTap still covers this exchange of the single gate for the
    // joint one.
    for (const auto& object : {_objChara, _objEff, _objTitle, _objGateBlue, _objGateRed})
        UIUtil::SetDisplay(object, false);
    UIUtil::SetDisplay(_objGateBlueAndRed, true);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    SetTitleText(Message::Get(Words::RouteComplete));
    UIUtil::SetDisplay(_objTitle, true);
    // The title has already played its animation for the first screen, so it is started again from
    // the beginning for the new text.
    UIUtil::Restart(_animTitle, "Default");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Complete_WorldLayer);
    co_yield WaitForTap();
    // Again behind the loading screen, so that AskRoute finds the stage empty.
    UIUtil::SetDisplay(_objGateBlueAndRed, false);
    UIUtil::SetDisplay(_objTitle, false);
}

// ---- which answer counts

Reply<MstDestinyRouteTypeFlags> WorldLayerResultRouteClear::AskRoute()
{
    const Answer<Route> chosen; // `Invalid` until the player has said one
    UIUtil::SetDisplay(_redoSelect, true);
    // The answer itself serves as the callback: pressing OK on the panel writes the route into it,
    // and the loop below sees it.
    _redoSelect->Setup(_resultData, chosen);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    // Each round begins by clearing the answer. If the player presses Cancel in the dialog, the
    // old route would otherwise still be there and the dialog would open again at once; so the
    // routine waits for a new OK.
    do
    {
        *chosen = Route::Invalid;
        while (*chosen == Route::Invalid)
            co_yield Frame();
    } while (co_await Confirm(*chosen) != Dialog::ButtonType::Yes);
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_return *chosen;
}

Reply<Dialog::ButtonType> WorldLayerResultRouteClear::Confirm(Route route)
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(Words::TitleStartOver);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->ButtonInfos[Dialog::ButtonType::Yes] = {Message::Get(Words::Ok), true};
    dialog->ButtonInfos[Dialog::ButtonType::No] = {Message::Get(Words::Cancel), true};
    dialog->CustomContent = _redoDialogContent;
    dialog->InitializeContent<RedoDialogContent>(
        RedoDialogContent::Setting{.WorldLayerId = _resultData.WorldLayerId, .RouteTypeFlags = route});
    // Yes has its own cue, and whatever else closes the dialog by a button sounds like a cancel.
    // The handler uses nothing of this object, so it isn't tied to it.
    dialog->OnClick = {Always, [](Dialog::ButtonType button)
        {
            if (button == Dialog::ButtonType::Yes)
                AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Fix);
            else
                AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cancel);
        }};
    return DialogManager::Ask(dialog);
}

} // namespace App
