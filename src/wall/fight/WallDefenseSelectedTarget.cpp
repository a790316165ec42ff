/*
 * Shows the chosen foe in full and passes taps on its buttons to whoever set the callbacks.
 * Initialize takes a new foe, or none, and fills everything; Refresh redoes only the request part
 * and the hit points. The kind of target decides much of what is seen: Own has no request part,
 * Attacked shows the player, and Help shows the one who asks, with a portrait. That portrait is
 * loaded by a coroutine which EachFrame drives.
 */
#include "wall/fight/WallDefenseSelectedTarget.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "records/user/profile.hpp"
#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

#include <utility>

namespace App
{

HOVRA_COMPONENT(WallDefenseSelectedTarget)

using enum WallDefenseTargetData::Kind;

void WallDefenseSelectedTarget::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_fightButton, _reloadButton, _friendButton, _enemyRoot, _targetInfoItem, _remainTime, _chainText,
        _attackedUserCountText, _weaknesses, _attributionIcon, _weaponTypeIcon, _requestRoot, _requestPortraitRoot,
        _friendMark, _ownerText, _characterIcon));
}

void WallDefenseSelectedTarget::WhenCreated()
{
    // The callback is taken by reference from the member at the moment of the tap, so it may be
    // set after WhenCreated. Without a foe a tap does nothing.
    const auto tell = [this](const Callback<void(int64_t)>& action)
    {
        if (_data)
            action(_data->DataId);
    };
    UIUtil::AddListener(_fightButton, {this, [this, tell] { tell(OnTapAction); }});
    UIUtil::AddListener(_reloadButton, {this, [this, tell] { tell(OnTapReloadAction); }});
    UIUtil::AddListener(_friendButton,
        {this, [this]
            {
                // Only a Help target has another player behind it who could be asked.
                if (_data && _data->TargetKind == Help)
                    OnTapFriendAction(_data->GetUserId(), _data->GetStyleId());
            }});
}

void WallDefenseSelectedTarget::EachFrame()
{
    // The portrait's loading moves on only through this call.
    _portraitTask.Update();
    // Asked anew every frame because a foe's time can run out while it is on show. The button is
    // gone without a foe, for the player's own, and once the time is up.
    UIUtil::SetDisplay(_reloadButton, _data && _data->TargetKind != Own && _data->IsValidTime());
    UIUtil::SetButtonInteractable(_reloadButton, WallDefenseSystem::Instance()->CanReloadSingle());
}

void WallDefenseSelectedTarget::Initialize(const Ref<WallDefenseTargetData>& target)
{
    _data = target;
    _remainTime->Initialize(target);
    UIUtil::SetDisplay(_enemyRoot, bool(target));
    UIUtil::SetDisplay(_requestRoot, false);
    // Stays 0 for anything but a Help target, which hides the portrait below.
    const int64_t caller = target && target->TargetKind == Help ? target->GetStyleId() : 0;
    UIUtil::SetDisplay(_requestPortraitRoot, caller > 0);
    // The exchange remembers the new style and yields the one before, so the portrait is loaded
    // only when the style changes. Going from style 7 to a foe without a caller and back to 7
    // starts nothing, since 0 is never stored; the portrait is just displayed again.
    if (caller > 0 && std::exchange(_portraitStyle, caller) != caller)
        _portraitTask.Start(ShowPortrait(caller));
    // Everything below reads the target. The roots were switched off above, so nothing of the last
    // foe stays in sight.
    if (!target)
        return;
    _targetInfoItem->Initialize(*target);
    ShowRequest(*target);
    ShowWeaknesses(*target);
}

void WallDefenseSelectedTarget::Refresh(const WallDefenseTargetData& target)
{
    // Name, picture, weaknesses and time are left alone, and _data still points to the target
    // given to Initialize.
    ShowRequest(target);
    _targetInfoItem->UpdateHpGauge(target);
}

void WallDefenseSelectedTarget::ShowRequest(const WallDefenseTargetData& target)
{
    const std::string attackers = StringExtensions::WithComma(target.GetAttacker());
    UIUtil::SetText(_chainText, "+" + attackers);
    UIUtil::SetText(_attackedUserCountText, attackers);

    UIUtil::SetDisplay(_requestRoot, target.TargetKind != Own);
    UIUtil::SetDisplay(_friendMark, target.TargetKind == Help && target.IsFriend());
    if (target.TargetKind == Own)
        return;
    // Own has returned by now, so what is not Attacked is Help. Attacked shows the player's own
    // name and favourite style, Help those that come with the target.
    const bool isOwner = target.TargetKind == Attacked;
    UIUtil::SetText(_ownerText, isOwner ? Hub<Belongings>()->GetUserName() : target.GetPrevUserName());
    _characterIcon->InitializeByStyleId(GetSceneObject(),
        isOwner ? FieldOf(Hub()->User().Profile, &ProfileDisplayData::PublicFavoriteStyle) : target.GetStyleId());
}

void WallDefenseSelectedTarget::ShowWeaknesses(const WallDefenseTargetData& target)
{
    const auto& master = Master();
    SceneObject* const icons = _weaknesses->GetSceneObject();
    // Walks a copy of the children, so that destroying them cannot disturb the loop.
    for (SceneObject* old : std::vector(icons->Children()))
        old->Destroy();
    // An elemental weakness gives one icon. A physical one gives an icon for each weapon category
    // with that main attribution, so two such categories make two icons. Categories with an id
    // below 1 are passed over.
    for (const MstAttributionEnum weakness : target.GetWeakAttributionEnums(master))
        if (IsElementalAttribution(weakness))
            Instantiate<AttributionIcon>(_attributionIcon, icons)->Initialize(weakness, StatusType::Up01, true);
        else if (IsPhysicsAttribution(weakness))
            for (const MstWeaponCategoryRecord& category : master.Get<MstWeaponCategoryRecord>())
                if (category.Id >= 1 && category.MainAttribution == weakness)
                    Instantiate<WeaponTypeIcon>(_weaponTypeIcon, icons)->Initialize(category.Id, StatusType::Up01);
    // Must come after the loop, so that the alternation starts with the new icons and not the old
    // ones.
    _weaknesses->Initialize();
}

// In the coat that they wear, and in trouble.
Routine WallDefenseSelectedTarget::ShowPortrait(int64_t styleId)
{
    const auto& master = Master();
    // Cleared before the records are looked up, so a style without images leaves no portrait
    // instead of the previous one.
    _portrait.Clear();
    const auto images = GetRecords(master.Get<MstPlayerImageRecord>(), styleId);
    if (images.empty())
        co_return;
    const int64_t bodyId = images.front()->BodyId;
    // Faces may be shared between bodies, so the face is looked up under the sharing body, while
    // the picture itself is loaded with the style's own body.
    const auto pain = GetFaceFirstRecord(master.Get<MstDramaCharaFaceRecord>(),
        GetFaceShareBodyId(master.Get<MstDramaCharaBodyRecord>(), bodyId), MstDramaCharaFaceTypeEnum::Pain);
    // Without a pained face the one from the style's first image record is used.
    _portrait.Load(bodyId, {pain ? pain->Id : images.front()->FaceId});
    co_yield _portrait.WaitForLoad();
    // The offset depends on the style and moves the portrait only up or down.
    if (const auto chara = _portrait.Show(_requestPortraitRoot))
        chara->GetSceneObject()->GetTransform()->SetLocalPosition(
            {0, WallDefenseSystem::Instance()->GetOffset(styleId)});
}

} // namespace App
