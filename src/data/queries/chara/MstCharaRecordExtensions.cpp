/*
 * Answers questions about characters from the master tables: names, pictures, world layers,
 * resistances, and which statuses or species a list offers. The hero is the special case, since
 * the name shown is the one from the user's data or handed in by the caller, while everybody else
 * goes by the record. The GetRateValue overloads each turn an enum value into a field of one
 * resistance record, and what they answer for a missing record differs between them. None of the
 * functions keeps any state.
 */
#include "data/queries/chara/MstCharaRecordExtensions.hpp"

#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"

namespace App
{

bool IsHero(const MstCharaRecord* chara) { return chara && chara->CharaType == MstCharaTypeEnum::Hero; }

std::string GetDisplayName(const MstCharaRecord* chara, const QueryContext& context)
{
    // Only for the hero is the user's data asked; for others the context makes no difference.
    return IsHero(chara) ? std::string(GetHeroName(context.User())) : FieldOf(chara, &MstCharaRecord::DisplayName);
}

// For callers that already have the hero's name at hand and need no user data.
std::string GetDisplayName(const MstCharaRecord* chara, std::string_view heroName)
{
    return IsHero(chara) ? std::string(heroName) : FieldOf(chara, &MstCharaRecord::DisplayName);
}

std::string GetSortName(const MstCharaRecord* chara) { return FieldOf(chara, &MstCharaRecord::SortName); }

std::string GetDefaultHeroName(const MasterTable<MstCharaRecord>& table)
{
    std::string name;
    // Goes through the whole table without stopping, so with several heroes the last one's name
    // stays; without any it is empty.
    for (const MstCharaRecord& chara : table)
        if (IsHero(&chara))
            name = chara.DisplayName;
    return name;
}

int64_t GetHeroCharaId(const MasterTable<MstCharaRecord>& table)
{
    return FieldOf(FindBy(table, &MstCharaRecord::CharaType, MstCharaTypeEnum::Hero), &MstCharaRecord::Id);
}

List<Ref<const MstCharaRecord>> GetMemberList(const MasterTable<MstCharaRecord>& table)
{
    // Members are the hero and all buddies; characters of other types don't count.
    return table.FindAll(
        [](const auto& chara) { return IsHero(&chara) || chara.CharaType == MstCharaTypeEnum::Buddy; });
}

std::string GetDefaultFullImagePath(const MasterdataAccessor& master, int64_t charaId)
{
    // The path leads from the character to its default body, which holds the picture.
    const auto body = GetDefaultBodyId(master.Get<MstCharaRecord>().Get(charaId), master);
    return FieldOf(body, &MstDramaCharaBodyRecord::FullImagePath);
}

int64_t GetDefaultFaceId(const MasterdataAccessor& master, int64_t charaId)
{
    // The function of the same name in Shared gives the record of the face; this one takes only
    // its id.
    const auto face = Shared::GetDefaultFaceId(master.Get<MstCharaRecord>().Get(charaId), master);
    return FieldOf(face, &MstDramaCharaFaceRecord::Id);
}

Ref<const MstWorldLayerRecord> GetKeyCharacterWorldLayer(const MstCharaRecord* chara, const MasterdataAccessor& master)
{
    if (!chara)
        return nullptr;
    // The link is kept on the side of the layers, so they are tried one by one. A character who is
    // key to several gets just one of them.
    return master.Get<MstWorldLayerRecord>().Find(
        [&](const auto& layer) { return IsWorldLayerKeyCharacter(master, layer.Id, chara->Id); });
}

// Gives 0 both for a missing record and for an ailment that has no field.
int64_t GetRateValue(const MstCharaResistAilmentParamRecord* resist, MstStatusAilmentEnum ailment)
{
    if (!resist)
        return 0;
    switch (ailment)
    {
    case MstStatusAilmentEnum::Down: return resist->Down;
    case MstStatusAilmentEnum::Attention: return resist->Attention;
    case MstStatusAilmentEnum::Burning: return resist->Burning;
    case MstStatusAilmentEnum::Berserker: return resist->Berserker;
    case MstStatusAilmentEnum::Slow: return resist->Slow;
    case MstStatusAilmentEnum::Freeze: return resist->Freeze;
    case MstStatusAilmentEnum::Restriction: return resist->Restriction;
    case MstStatusAilmentEnum::Sleep: return resist->Sleep;
    case MstStatusAilmentEnum::ElectricShock: return resist->ElectricShock;
    case MstStatusAilmentEnum::Blindness: return resist->Blindness;
    case MstStatusAilmentEnum::Poison: return resist->Poison;
    case MstStatusAilmentEnum::Curse: return resist->Curse;
    case MstStatusAilmentEnum::Stun: return resist->Stun;
    case MstStatusAilmentEnum::Choking: return resist->Choking;
    case MstStatusAilmentEnum::Doom: return resist->Doom;
    case MstStatusAilmentEnum::InvalidRecovery: return resist->InvalidRecovery;
    default: return 0;
    }
}

int64_t GetRateValue(const MstCharaResistAilmentParamRecord* resist, MstProcTypeEnum procType)
{
    if (!resist)
        return 0;
    switch (procType)
    {
    case MstProcTypeEnum::Death: return resist->Death;
    // The names differ here: resistance to being moved is kept in the field Blowoff.
    case MstProcTypeEnum::MovePosition: return resist->Blowoff;
    default: return 0;
    }
}

int64_t GetRateValue(const MstCharaResistDebuffParamRecord* resist, MstCharaStatusTypeEnum statusType)
{
    if (!resist)
        return 0;
    // Only these six statuses have a resistance to being lowered; for the rest the rate is 0.
    switch (statusType)
    {
    case MstCharaStatusTypeEnum::MaxHitPoint: return resist->MaxHitPoint;
    case MstCharaStatusTypeEnum::Strength: return resist->Strength;
    case MstCharaStatusTypeEnum::Vitality: return resist->Vitality;
    case MstCharaStatusTypeEnum::Agility: return resist->Agility;
    case MstCharaStatusTypeEnum::Attack: return resist->Attack;
    case MstCharaStatusTypeEnum::Defense: return resist->Defense;
    default: return 0;
    }
}

int64_t GetRateValue(const MstCharaResistPhysicsParamRecord* resist, MstAttributionEnum attribution)
{
    // Unlike the other overloads this one falls back to 10'000, not 0, for a missing record as
    // well as for kinds of blow without a field, such as the elements. GetCharaResistRate checks
    // for both beforehand and starts from 0 instead.
    constexpr int64_t Full = 10'000;
    if (!resist)
        return Full;
    switch (attribution)
    {
    case MstAttributionEnum::Slash: return resist->Slash;
    case MstAttributionEnum::Thrust: return resist->Thrust;
    case MstAttributionEnum::Strike: return resist->Strike;
    case MstAttributionEnum::Shoot: return resist->Shoot;
    case MstAttributionEnum::Magic: return resist->Magic;
    default: return Full;
    }
}

std::string GetDisplayName(MstCharaStatusTypeEnum statusType, const MasterdataAccessor& master)
{
    return FieldOf(
        FindBy(master.Get<MstCharaStatusTypeParamRecord>(), &MstCharaStatusTypeParamRecord::StatusType, statusType),
        &MstCharaStatusTypeParamRecord::DisplayName);
}

std::string GetEffectParamText(MstCharaStatusTypeEnum statusType, int64_t value)
{
    switch (statusType)
    {
    // These are held in hundredths of a percent and shown as whole percents: 1'550 becomes 15, as
    // the integer division drops the rest. The percent sign is set at half size.
    case MstCharaStatusTypeEnum::Critical:
    case MstCharaStatusTypeEnum::CriticalDamage:
    case MstCharaStatusTypeEnum::Guard:
    case MstCharaStatusTypeEnum::GuardEffect:
    case MstCharaStatusTypeEnum::SpellRate: return "+" + std::to_string(value / 100) + "<size=50%>%</size>";
    default: return "+" + std::to_string(value);
    }
}

List<MstCharaStatusTypeEnum> GetSpiritParamList()
{
    using enum MstCharaStatusTypeEnum;
    return {MaxHitPoint, Strength, Vitality, Agility};
}

List<MstCharaStatusTypeEnum> GetProtectionSpiritParamList()
{
    using enum MstCharaStatusTypeEnum;
    // The same four as for the blessing's list above, followed by accuracy and evasion.
    return {MaxHitPoint, Strength, Vitality, Agility, Accuracy, Evasion};
}

List<MstCharaStatusTypeEnum> GetAccessoryParamList()
{
    return {MstCharaStatusTypeEnum::Attack, MstCharaStatusTypeEnum::Defense};
}

// Both ends are included: ids 1 and 99 are shown in the filter, 0 and 100 are not.
bool IsDispFilter(const MstSpeciesRecord& species) { return 1 <= species.Id && species.Id <= 99; }

List<int64_t> GetFilterList(const MasterTable<MstSpeciesRecord>& table)
{
    // The ids keep the order of the table; nothing is sorted here.
    List<int64_t> ids = List<int64_t>::Empty();
    for (const auto& species : table)
        if (IsDispFilter(species))
            ids.push_back(species.Id);
    return ids;
}

int64_t GetDefaultTitleId(const MasterTable<MstTitleRecord>& table)
{
    // The default title is the one marked with a flag of 1, whatever its id.
    return FieldOf(FindBy(table, &MstTitleRecord::DefaultFlag, 1), &MstTitleRecord::Id);
}

} // namespace App
