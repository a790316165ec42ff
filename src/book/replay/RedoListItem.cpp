/*
 * Shows one town in the redo list: its name and picture, its two routes, how far its tides are
 * open, and the buttons to use a ribbon or change the route. Initialize stores the setting, works
 * out a missing bookmark result and redraws everything from those two. Taps go back to the owner
 * through the callbacks in the setting, together with the result and the item itself. Pictures
 * load in the background, and taps are dropped until they are done.
 */
#include "book/replay/RedoListItem.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RedoListItem)

using Route = MstDestinyRouteTypeFlags;
using CalcResult = CalcBookmark::CalcResult;

namespace
{

// The position is also the index into the per-route widgets: A uses element 0 of _selectedImage,
// _characterImage and the others, B element 1.
constexpr Route Routes[] = {Route::A, Route::B};

// A load that was never started has no state and counts as done; otherwise a town without route
// pictures would never take a tap.
bool IsDone(const SpriteManager::LoadInfo& load) { return !load.LoadState || load.LoadState->IsDone(); }

} // namespace

void RedoListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullCharaIcon, _selectedImage, _routeBase, _switchIcon, _characterImage, _characterButton,
        _nullModeList, _labelText, _titleText, _useButton, _switchButton, _useButtonCover, _nullLock, _worldLayerImage,
        _bookmarkOpenInfos));
    fields.BindOptional(NAMED(_varnelDoorImage, _selectedColor, _notSelectColor));
}

void RedoListItem::WhenCreated()
{
    // Takes a pointer to the callback member and reads _setting at the time of the tap. The
    // listeners can therefore be added once, and still serve whichever town the cell shows later.
    const auto tell = [this](const OnTap Setting::* callback)
    {
        return Callback<void()>{this, [this, callback]
            {
                if (IsLoaded())
                    (_setting.*callback)(_setting.BookmarkCalcResult, this);
            }};
    };
    UIUtil::AddListener(_useButton, tell(&Setting::OnTapUseItem));
    UIUtil::AddListener(_switchButton, tell(&Setting::OnTapSwitch));
    for (const auto& button : _characterButton)
        UIUtil::AddListener(button, tell(&Setting::OnTapSwitch));
}

bool RedoListItem::IsLoaded() const
{
    return IsDone(_loadInfoLayerImage) && std::ranges::all_of(_loadInfoRoutes, IsDone);
}

void RedoListItem::Initialize(const Setting& setting)
{
    _setting = setting;
    const auto& layer = _setting.WorldLayer;
    UIUtil::SetDisplay(_nullModeList, layer != nullptr);
    // An empty cell must not keep a result; SetButtonEnabled and ShowRoutes take its presence as a
    // sign that there is something to show.
    if (!layer)
        _setting.BookmarkCalcResult = nullptr;
    else if (!_setting.BookmarkCalcResult)
        _setting.BookmarkCalcResult = Hub<Destinies>()->CalcBookmarkCheck(layer->Id);
    // One cleared map is enough. Until then routes and tides are shown as unknown, even if a
    // result exists.
    const bool isCleared = layer && !Hub<StoryMaps>()->GetClearMaps(layer->Id).empty();

    UIUtil::SetText(_labelText, layer ? layer->LayerName : Text(""));
    UIUtil::SetText(_titleText, layer ? layer->PlaceName : Text(""));
    // Hidden first, so that a reused cell without a town does not keep the previous picture.
    UIUtil::SetDisplay(_worldLayerImage, false);
    if (layer)
        SpriteManager::SetScenarioCategoryBannerImage(_worldLayerImage, layer->Id, _loadInfoLayerImage);
    ShowRoutes(isCleared);

    const CalcResult* result = _setting.BookmarkCalcResult;
    // The index is cast to ListType, so the widgets must be bound in the order Origin, Another,
    // SIN. A null result makes each of them show Lock.
    for (size_t i = 0; i < _bookmarkOpenInfos.size(); ++i)
        _bookmarkOpenInfos[i]->Initialize(isCleared ? result : nullptr, BookmarkOpenInfo::ListType(i));
    // The order matters: IsUsable reads the town's id, and isCleared is false when there is no
    // town.
    const bool isUsable = isCleared && IsUsable();
    // Just the cover and the sound change. The button itself stays active, so that a tap can still
    // tell the player why the ribbon cannot be used.
    UIUtil::SetDisplay(_useButtonCover, !isUsable);
    UIUtil::SetButtonSeType(_useButton, isUsable ? SeMap::SystemType::Tap : SeMap::SystemType::Lock);
    SetButtonEnabled(true);
}

// A night map that is open but not yet cleared rules out a ribbon, whatever the result says. Needs
// a town in the setting.
bool RedoListItem::IsUsable() const
{
    const auto opened = Hub<StoryMaps>()->GetLayerMaps(_setting.WorldLayer->Id);
    const bool isPlayingAnother = std::ranges::any_of(
        opened, [](const auto& map) { return map->Difficulty == MstQuestDifficultyEnum::Another && !map->Clear; });
    const CalcResult* result = _setting.BookmarkCalcResult;
    return !isPlayingAnother && result && result->UsableBookmarkId > 0
        && result->UseBookmarkStatus == CalcResult::UseBookmarkStatusEnum::Usable;
}

// ---- the two answers

void RedoListItem::ShowRoutes(bool isOwn)
{
    const CalcResult* result = _setting.BookmarkCalcResult;
    for (size_t i = 0; i < std::size(Routes); ++i)
        ShowRoute(i, Routes[i], isOwn);
    // The lock stays up unless the route can be changed now; having no result counts as locked.
    UIUtil::SetDisplay(
        _nullLock, !result || result->ChangeDestinyStatus != CalcResult::ChangeDestinyStatusEnum::Changeable);
}

void RedoListItem::ShowRoute(size_t index, Route route, bool isOwn)
{
    const CalcResult* result = _setting.BookmarkCalcResult;
    // In Friend mode the chosen route is shown even if the player has not cleared the town; the
    // switch icon and the character picture still need isOwn.
    const bool isKnown = result && (isOwn || _setting.Mode == Mode::Friend);
    const bool isSelected = isKnown && result->SelectRouteType == route;
    const Colour colour = isSelected ? _selectedColor : _notSelectColor;
    UIUtil::SetDisplay(_selectedImage[index], isSelected);
    UIUtil::SetDisplay(_routeBase[index], isSelected);
    UIUtil::SetDisplay(_switchIcon[index], isSelected && isOwn);
    // The door images are optional, so there may be fewer of them than routes.
    if (index < _varnelDoorImage.size())
    {
        UIUtil::SetDisplay(_varnelDoorImage[index]->GetSceneObject(), isKnown && !isOwn);
        UIUtil::SetColor(_varnelDoorImage[index], colour);
    }

    const auto styles = GetDestinyStyleList(
        Master().Get<MstPlayerStyleRecord>(), FieldOf(_setting.WorldLayer, &MstWorldLayerRecord::Id));
    const auto style = std::ranges::find(styles, route, [](const auto& row) { return row->DestinyRouteType; });
    // Needs a style for exactly this route; if the town has one for A alone, B is left without a
    // character.
    const bool isShown = isKnown && isOwn && style != styles.end();
    UIUtil::SetDisplay(_nullCharaIcon[index], isShown);
    UIUtil::SetColor(_characterImage[index], colour);
    // Hidden before a new load, so that the character of the previous town does not linger.
    UIUtil::SetDisplay(_characterImage[index], false);
    if (isShown)
        SpriteManager::SetStyleStrip(_characterImage[index], (*style)->Id, _loadInfoRoutes[index]);
}

// ---- buttons

void RedoListItem::SetButtonEnabled(bool isEnabled)
{
    // Changing the route also needs Normal mode and a result, while the use button follows
    // isEnabled alone.
    const bool canSwitch = isEnabled && _setting.Mode == Mode::Normal && _setting.BookmarkCalcResult;
    UIUtil::SetButtonInteractable(_useButton, isEnabled);
    UIUtil::SetButtonInteractable(_switchButton, canSwitch);
    for (const auto& button : _characterButton)
        UIUtil::SetButtonInteractable(button, canSwitch);
}

void RedoListItem::PlayUnlockAnimation()
{
    // Picks the first tide that was shut when the item was last initialized. With Origin clear and
    // the other two shut, Another is played. It must run before the item is initialized with the
    // new result, or the tide just opened would no longer be found.
    const auto shut = std::ranges::find(_bookmarkOpenInfos, BookmarkOpenInfo::MapStatusEnum::Lock,
        [](const auto& info) { return info->CurrentState(); });
    if (shut != _bookmarkOpenInfos.end())
        (*shut)->PlayUnlockAnimation();
}

} // namespace App
