/*
 * Fills one message with text and either a picture or an item icon, plays it, and raises Finished
 * when its time is over. Both ShowMessage forms end in Begin, which restarts the clock and picks
 * the clip. SetDispTime has to come before them, because Begin reads that time to choose between
 * one whole clip and the In, Loop, Out routine. The item doesn't destroy itself; its owner watches
 * Finished.
 */
#include "dungeon/hud/DungeonAutoMessageItem.hpp"

#include "art/sprites/AssetImage.hpp"
#include "engine/Clock.hpp"
#include "engine/Tween.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/user/item_model.hpp"
#include "ui/RectTransInOut.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonAutoMessageItem)

void DungeonAutoMessageItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_message, _anim, _rect));
    fields.BindOptional(NAMED(_rectInOut, _nullIcon, _imgIconBase, _imgIcon, _itemModelIcon, _objEffRarity2,
        _objEffRarity3, _objEffRarity4, _objBaseCommon, _objBaseBoss));
}

void DungeonAutoMessageItem::ShowMessage(Type type, const std::string& message, int64_t symbolNo,
    const std::string& picture, int64_t treasureItemModelId, bool eraseIcon)
{
    SetMessage(message);
    UIUtil::SetDisplay(_imgIconBase, true);
    UIUtil::SetDisplay(_imgIcon, !picture.empty());
    if (!picture.empty())
        ShowPicture(_imgIcon, picture);
    UIUtil::SetDisplay(_itemModelIcon, false);
    UIUtil::SetDisplay(_nullIcon, !eraseIcon);
    SetDisplayRarityEffect(treasureItemModelId);
    _dontClear = false;
    // Weapons have a clip of their own, but it is used only when no display time is set.
    Begin(type, symbolNo, type == Type::GetWeapon ? "InOutLong" : "Default");
}

void DungeonAutoMessageItem::ShowMessage(Type type, const std::string& message, int64_t symbolNo,
    const Ref<ItemModel>& item, bool isFloorBoss, bool dontClear)
{
    SetMessage(message);
    UIUtil::SetDisplay(_imgIconBase, false);
    UIUtil::SetDisplay(_imgIcon, false);
    UIUtil::SetDisplay(_itemModelIcon, true);
    if (item && _itemModelIcon)
        _itemModelIcon->Initialize(item, item->ItemCount > 1); // a person isn't counted
    // 0 turns the three rarity effects off.
    SetDisplayRarityEffect(0);
    UIUtil::SetDisplay(_objBaseCommon, !isFloorBoss);
    UIUtil::SetDisplay(_objBaseBoss, isFloorBoss);
    _dontClear = dontClear;
    Begin(type, symbolNo, "Default");
}

void DungeonAutoMessageItem::SetMessage(const std::string& message)
{
    constexpr float air = 1.1f, farthest = -250, nearest = -180; // of the icon, from the middle
    UIUtil::SetText(_message, message);
    const float width = _message->PreferredSize().X * air;
    _rect->GetRect()->Size.X = width;
    // The icon sits at the left end of the text within limits: a text 400 wide gives 440 and puts
    // it at -220, one of 300 would give -165 and is held at -180, one of 600 would give -330 and
    // is held at -250.
    if (_nullIcon)
        _nullIcon->GetTransform()->SetLocalPosition({std::clamp(-0.5f * width, farthest, nearest), 0, 0});
}

void DungeonAutoMessageItem::SetDisplayRarityEffect(int64_t treasureItemModelId)
{
    // 0 and 1 show no effect, 2 and 3 their own, and 4 upwards share the last.
    UIUtil::SetDisplay(_objEffRarity2, treasureItemModelId == 2);
    UIUtil::SetDisplay(_objEffRarity3, treasureItemModelId == 3);
    UIUtil::SetDisplay(_objEffRarity4, treasureItemModelId > 3);
}

void DungeonAutoMessageItem::Begin(Type type, int64_t symbolNo, std::string_view clip)
{
    MessageType = type;
    SymbolNo = symbolNo;
    _shownFor = 0;
    if (_rectInOut)
        _rectInOut->Show(true);
    // Display only moves the picture; EachFrame measures the end by itself.
    if (_dispTime > 0)
        return Run(Display());
    _playingClip = clip;
    UIUtil::Restart(_anim, clip);
}

Routine DungeonAutoMessageItem::Display()
{
    UIUtil::StopSafe(_anim);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "In");
    UIUtil::PlaySafe(_anim, "Loop");
    co_yield Seconds(_dispTime);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
}

void DungeonAutoMessageItem::EachFrame()
{
    constexpr float inAndOut = 2; // seconds
    if (Finished)
        return;
    _shownFor += Clock::DeltaTime();
    // With a set time, 2 s are added for coming and going: 3 s gives 5 s in all. If "In" and "Out"
    // together last longer, Finished is raised before "Out" has ended.
    const bool isOver = _dispTime <= 0 && !_playingClip.empty() ? UIUtil::IsFinishedNormalizedTime(_anim, _playingClip)
                                                                : _shownFor >= _dispTime + inAndOut;
    if (!isOver)
        return;
    if (_rectInOut)
        _rectInOut->Show(false);
    Finished = true;
}

void DungeonAutoMessageItem::SetOffset(float offsetY, float seconds)
{
    Tween::Move(GetSceneObject(), {0, offsetY, 0}, seconds);
}

} // namespace App
