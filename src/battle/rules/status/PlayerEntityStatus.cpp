/*
 * Answers the battle rules' questions about a party member by joining three sources: the unit's
 * own record, the master data of its style, and a parameter object built from the unit and the
 * battle's settings. Hit points, overdrive and extra points are written straight into the unit's
 * record. Ability elements live in two places, the base class and the parameter object, and
 * resistances and weapon mastery read the second. So elements that arrive after construction have
 * to come in through AddAbilityElementData, which feeds both.
 */
#include "battle/rules/status/PlayerEntityStatus.hpp"

#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/CharaStatusDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/model.hpp"
#include "records/master/weapon.hpp"

namespace App
{

// The initialisers read _unit, not the parameter unit, which has been moved from by then. Without
// a might setting the parameter object gets a null pointer.
PlayerEntityStatus::PlayerEntityStatus(MstPartyUnitPositionEnum unitPosition, Ref<ClientPartyUnitData> unit)
    : _unitPosition(unitPosition),
      _unit(std::move(unit)),
      _style(Master().Get<MstPlayerStyleRecord>().Get(_unit->Style->StyleId)),
      _parameter(*_unit,
          BattleWorld::CurrentSetting().MightSetting ? &*BattleWorld::CurrentSetting().MightSetting : nullptr,
          BattleWorld::CurrentSetting().AdditionalValue)
{
    _unit->Status->Hp += BattleWorld::CurrentSetting().AdditionalValue.MaxHp; // what a mode adds is no wound
    // These elements come out of _parameter, so the base version is called by name; the override
    // would put each of them into _parameter a second time while its list is being walked.
    for (const AbilityElementData& element : _parameter.GetAbilityElementDatas())
        EntityStatus::AddAbilityElementData(MakeRef<AbilityElementData>(element));
}

void PlayerEntityStatus::WhenReset()
{
    // Here the override is meant: what the battle's settings grant is new to _parameter too, and
    // has to reach the base and _parameter alike.
    for (const auto& ability : BattleWorld::CurrentSetting().SystemAbilityDatas)
        if (IsMeant(ability))
            for (const AbilityElementData& element : ability.AbilityElementDatas)
                AddAbilityElementData(MakeRef<AbilityElementData>(element));
}

// An ability is meant for this member if it names either the player group or this very style. One
// marked OnlyOwned must also find the unit to be the owner's, so a borrowed unit of the right
// style still goes without.
bool PlayerEntityStatus::IsMeant(const BattleBasicData::SystemAbilityData& ability) const
{
    return (ability.ActorGroup == Group() || ability.StyleId == GetStyleId())
        && (!ability.OnlyOwned || _unit->IsOwner());
}

// ---- who it is

std::string PlayerEntityStatus::GetName() const
{
    // A fake name goes before everything else, even the hero's own name.
    if (!_fakeName.empty())
        return _fakeName;
    const auto chara = Master().Get<MstCharaRecord>().Get(_unit->Chara->CharaId);
    if (!IsHero(chara))
        return FieldOf(chara, &MstCharaRecord::DisplayName);
    // Another user's hero gets a general name from the messages. A hero with user id 0 counts as
    // the player's own, whatever IsOwner says.
    return _unit->UserId != 0 && !_unit->IsOwner() ? Message::Get(MstMessageTypeEnum::OtherHeroName)
                                                   : BattleWorld::CurrentSetting().PlayerName;
}

MstAttributionEnum PlayerEntityStatus::GetAttribution() const
{
    return FieldOf(GetMagicAttribution(_style, Master()), &MstMagicAttributionRecord::Attribution);
}

int64_t PlayerEntityStatus::GetSpeciesId() const { return FieldOf(_style, &MstPlayerStyleRecord::SpeciesId); }

std::string PlayerEntityStatus::GetSpeciesText() const
{
    // App:: is needed: inside the class the plain name finds the member GetSpeciesId, which takes
    // no style.
    return FieldOf(App::GetSpeciesId(_style), &MstSpeciesRecord::Name);
}

// With no weapon in hand the style's default weapon stands in, so there is still an id to show.
int64_t PlayerEntityStatus::GetWeaponId() const
{
    const auto weapon = GetWeaponData();
    return weapon ? weapon->WeaponId : GetDefaultWeaponId(_style, Master());
}

MstAttributionEnum PlayerEntityStatus::GetWeaponAttribution() const
{
    const auto weapon = GetWeaponData();
    // The default weapon of GetWeaponId plays no part here: without a weapon a null record goes
    // into the lookup.
    const auto attribution = App::GetAttribution(weapon ? GetWeaponRecord(weapon, Master()) : nullptr);
    return FieldOf(attribution, &MstMagicAttributionRecord::Attribution);
}

std::string PlayerEntityStatus::GetMainAnimationPath(MstMotionMainTypeEnum type) const
{
    // A style without a motion key, or a key without a motion of this type, ends in an empty path.
    const auto key = GetMotionKeyId(_style);
    const auto motion = key ? GetMotionPlayerMainRecord(*key, type, Master()) : nullptr;
    return motion ? GetPath(*motion, _style->Body) : "";
}

std::vector<std::string> PlayerEntityStatus::GetExtraAnimationPaths(const MstMotionExtraCategoryRecord& category) const
{
    std::vector<std::string> paths;
    if (const auto key = GetMotionKeyId(_style))
        for (const auto& motion : GetMotionPlayerExtraRecords(*key, category, Master()))
            paths.push_back(GetPath(*motion, _style->Body));
    return paths;
}

Ref<const MstSkillRecord> PlayerEntityStatus::GetSkillRecord(MstPlayerSkillSlotEnum slot) const
{
    const auto* skill = _unit->ClientSkillData.GetSkillRecord(slot);
    return skill ? skill->SkillRecord : nullptr;
}

// ---- parameters

int64_t PlayerEntityStatus::GetBase(MstCharaStatusTypeEnum type) const
{
    const StatusParam& param = _parameter.GetStatusParam();
    switch (type)
    {
    case MstCharaStatusTypeEnum::Accuracy: return param.Accuracy();
    case MstCharaStatusTypeEnum::Evasion: return param.Evasion();
    case MstCharaStatusTypeEnum::BreakPoint:
    case MstCharaStatusTypeEnum::MaxBreakPoint: return 0; // nobody of the party is broken
    default: return param.GetParam(type);
    }
}

int64_t PlayerEntityStatus::GetCharaSpellRate() const
{
    return _parameter.GetStatusParam().GetBase(MstCharaStatusTypeEnum::SpellRate);
}

void PlayerEntityStatus::SetCurrentHp(int64_t value)
{
    // std::clamp needs an upper bound that is not below the lower one, so a negative maximum is
    // first raised to 0. With a damaged maximum of 500, 620 is stored as 500 and -30 as 0.
    _unit->Status->Hp = std::clamp<int64_t>(value, 0, std::max<int64_t>(GetMaxHitPointDamaged(), 0));
}

int64_t PlayerEntityStatus::GetMaxHpPenalty() const // whole per cents count
{
    // The ratio counts in ten-thousandths. The first division is between integers and drops what
    // is less than a per cent; the second is in fixed point and keeps the fraction. A ratio of
    // 2,550 becomes 25, then 0.25, and takes 200 from 800 hit points, not 204.
    return int64_t(GetMaxHitPoint() * (FixedValueInt64(GetMaxHpPenaltyRatio() / 100) / 100));
}

int64_t PlayerEntityStatus::GetWeaponMasteryRateValue() const
{
    // Worked out on the first call and kept from then on; elements added later do not change it.
    if (!_weaponMasteryRateValue)
    {
        const auto weapon = GetWeaponData();
        const auto category = GetCategoryId(weapon ? GetWeaponRecord(weapon, Master()) : nullptr);
        _weaponMasteryRateValue =
            App::GetWeaponMasteryRateValue(category, _parameter.GetAbilityElementDatas(), Master());
    }
    return *_weaponMasteryRateValue;
}

// ---- overdrive and other points

void PlayerEntityStatus::SetOverDrivePoint(int32_t point)
{
    // Must be read before the points change, as IsOverDriveReady would otherwise answer for the
    // new value alone.
    const bool wasReady = IsOverDriveReady();
    _unit->Status->OverDrivePoint = std::clamp(point, 0, std::max(GetOverDriveMax(), 0));
    // Only the step from not ready to ready sets off the abilities; further points while ready do
    // not. The points are already stored, so the abilities meet the new value.
    if (!wasReady && IsOverDriveReady())
        InvokeAbility(*this, MstAbilityTriggerEnum::ReadyOverDrive);
}

int32_t PlayerEntityStatus::AddOverDrivePoint(int32_t add)
{
    // The setting blocks losses as well as gains, while a full gauge blocks gains only.
    if (BattleWorld::CurrentSetting().InvalidOverDrive || (add > 0 && IsOverDriveMax()))
        return 0;
    // Overdrive power is a percentage on top of gains: 200 points with a power of 25 become 200 *
    // 125 / 100 = 250. Losses pass unscaled.
    const FixedValueInt64 gain =
        add > 0 ? FixedValueInt64(add) * (100 + GetOverDrivePower()) / 100 : FixedValueInt64(add);
    SetOverDrivePoint(int32_t(FixedValueInt64(GetOverDrivePoint()) + gain));
    // This is the scaled amount before SetOverDrivePoint limits the total: at 950 of 1,000, a gain
    // of 100 returns 100 although only 50 fit.
    return int32_t(gain);
}

int64_t PlayerEntityStatus::GetExtraPoint(MstBattleExtraPointTypeEnum type) const
{
    return Shared::GetExtraPoint(_unit->Status, type);
}

void PlayerEntityStatus::SetExtraPoint(MstBattleExtraPointTypeEnum type, int64_t value)
{
    Shared::SetExtraPoint(*_unit->Status, type, value);
}

// ---- resistances, skills and abilities

int64_t PlayerEntityStatus::GetCharaResistRate(MstAttributionEnum attribution) const
{
    // Reads the elements in _parameter, not those of the base class.
    return App::GetCharaResistRate(
        attribution, nullptr, GetResistPhysicsParamId(_style), _parameter.GetAbilityElementDatas());
}

Ref<const MstCharaResistAilmentParamRecord> PlayerEntityStatus::GetResistAilment() const
{
    return GetResistAilmentParamId(_style);
}

Ref<const MstCharaResistDebuffParamRecord> PlayerEntityStatus::GetResistDebuff() const
{
    return GetResistDebuffParamId(_style);
}

List<Ref<const MstSkillRecord>> PlayerEntityStatus::GetSkillRecords() const
{
    auto skills = List<Ref<const MstSkillRecord>>::Empty();
    for (const auto& [slot, skill] : _unit->ClientSkillData.ClientSkillRecords)
        skills.push_back(skill.SkillRecord);
    return skills;
}

List<SkillElementData> PlayerEntityStatus::GetSkillElements(const MstSkillRecord& skill) const
{
    // A skill that the member does not have gives an empty list.
    const auto* own = _unit->ClientSkillData.GetSkillRecord(skill.Id);
    return own ? own->SkillElementDatas : List<SkillElementData>();
}

// Points into the unit's own skill data, so a change made through it stays with the unit. A skill
// not found there gives null, which callers must check.
List<SkillElementData>* PlayerEntityStatus::FindSkillElements(const MstSkillRecord& skill)
{
    for (auto& [slot, own] : _unit->ClientSkillData.ClientSkillRecords)
        if (own.SkillRecord && own.SkillRecord->Id == skill.Id)
            return &own.SkillElementDatas;
    return nullptr;
}

MstPlayerSkillSlotEnum PlayerEntityStatus::GetSkillSlotEnum(const MstSkillRecord& skill) const
{
    return _unit->ClientSkillData.GetSkillSlotEnum(skill.Id);
}

int32_t PlayerEntityStatus::GetAbilitySkillExpansion(int64_t skillId) const
{
    int64_t expansion = 0;
    // Adds up every shape change that fits; a row with skill id 0 fits all skills. With 2 for all
    // and 1 for skill 7, skill 7 gets 3 and the others 2.
    for (const auto& element : GetAbilityElements())
        if (const auto row = element->GetAbilityElementRecord(); row
            && row->Effect == MstAbilityEffectEnum::SkillShapeChange && (row->SkillId == 0 || row->SkillId == skillId))
            expansion += element->AddValue();
    return int32_t(expansion);
}

void PlayerEntityStatus::AddAbilityElementData(const Ref<AbilityElementData>& element)
{
    // The element must not be null, as it is dereferenced for _parameter below.
    EntityStatus::AddAbilityElementData(element);
    _parameter.AddAbilityElementData(*element); // resistances ask there
}

std::vector<AbilityDescriptionData> PlayerEntityStatus::GetAllAbilityDescriptionData() const
{
    std::vector<AbilityDescriptionData> descriptions;
    // Makes one entry for each named source and none for a source without elements, so no bare
    // headings appear.
    const auto add = [&](std::string name, std::string type, const List<AbilityElementData>& elements)
    {
        if (elements.empty())
            return;
        // The reference holds only until the vector grows again, so it is filled within this same
        // call.
        auto& description = descriptions.emplace_back(std::move(name), std::move(type));
        for (const AbilityElementData& element : elements)
            description.AbilityElementDatas.push_back(MakeRef<AbilityElementData>(element));
    };
    // The order here is the order of the result: own abilities, equipment, the battle's settings,
    // and last whatever was added besides.
    for (const auto& [origin, ability] : GetAbilityRecords())
        add(ability->DisplayName, GetText(origin),
            GetAbilityElementList(ability, Master(), GetStyleId(), _unit->AbilityPanels, 0));
    for (const auto& [type, element] : GetEquipmentAbilityElements(_parameter.GetStatusParam().Unit()))
        add(element.ShortText(), Message::Get(type), {element});
    for (const auto& ability : BattleWorld::CurrentSetting().SystemAbilityDatas)
        if (IsMeant(ability))
            add(ability.DisplayName, "", ability.AbilityElementDatas);
    for (auto& added : GetAdditionalAbilityDescriptionData())
        descriptions.push_back(std::move(added));
    return descriptions;
}

} // namespace App
