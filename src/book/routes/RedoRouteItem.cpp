/*
 * Draws one answer of a town: it finds the style that stands for the route in the world layer and
 * takes portrait and name from it, and the words from the route's own record. Initialize stores
 * the setting before it calls SetDisplay, which reads the layer from there. A tap reports the
 * route given to Initialize.
 */
#include "book/routes/RedoRouteItem.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/chara.hpp"
#include "records/master/destiny.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RedoRouteItem)

using Route = MstDestinyRouteTypeFlags;

void RedoRouteItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_characterIcon, _canvasGroupColor, _charaName, _destinyChoiceWord, _button, _nullSelect));
    fields.BindOptional(NAMED(_moveAnimation, _selectedColor, _notSelectedColor));
}

void RedoRouteItem::WhenCreated()
{
    // OnTapItem plays its own cue, so the button's sound would be heard on top of it.
    UIUtil::SetButtonSeMute(_button, true);
    UIUtil::AddListener(_button, {this, &RedoRouteItem::OnTapItem});
}

Route RedoRouteItem::Other(Route route) { return route == Route::A ? Route::B : Route::A; }

void RedoRouteItem::Initialize(const Setting& setting, const Callback<void(Route)>& callback)
{
    _setting = setting;
    _callback = callback;
    UIUtil::SetButtonInteractable(_button, setting.IsButtonEnabled);
    if (_moveAnimation)
        _moveAnimation->SetEnabled(setting.IsMove);
    SetDisplay(setting.IsActive, setting.RouteType);
}

void RedoRouteItem::SetDisplay(bool isSelected, Route route)
{
    const auto& master = Master();
    const int64_t layerId = FieldOf(_setting.WorldLayer, &MstWorldLayerRecord::Id);
    const auto styles = GetDestinyStyleList(master.Get<MstPlayerStyleRecord>(), layerId);
    const auto found = std::ranges::find(styles, route, [](const auto& style) { return style->DestinyRouteType; });
    const auto style = route == Route::Invalid || found == styles.end() ? nullptr : *found;
    UIUtil::SetDisplay(_characterIcon, style != nullptr);
    UIUtil::SetText(_charaName, style ? GetDisplayName(master.Get<MstCharaRecord>().Get(style->CharaId)) : "");
    // Cleared first, because an item that is used again would otherwise keep its old words when no
    // answer record is found.
    UIUtil::SetText(_destinyChoiceWord, Text(""));
    // Without a style, the colour and _nullSelect stay as they were, and the button is off until
    // Initialize enables it again.
    if (!style)
        return UIUtil::SetButtonInteractable(_button, false);

    _characterIcon->InitializeByStyleId({}, style->Id);
    if (const auto answer = GetRouteRecord(GetDestinyRecord(master, layerId), route, master))
        UIUtil::SetText(_destinyChoiceWord, answer->DestinyChoiceWord);
    _canvasGroupColor->color = isSelected ? _selectedColor : _notSelectedColor;
    UIUtil::SetDisplay(_nullSelect, isSelected);
}

void RedoRouteItem::OnTapItem()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Tap);
    _callback(_setting.RouteType);
}

} // namespace App
