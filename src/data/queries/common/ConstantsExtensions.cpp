/*
 * Maps enum values to sprite container names, short texts, colours and sprite types. Container
 * names are built from the number and the name that NameOf finds for the value, so they must match
 * the names of the art exactly, padding included. Each function is a fixed mapping with a fallback
 * for values it does not know; the direction texts also depend on the current TextLanguage, and
 * the ability texts on the messages of the context.
 */
#include "data/queries/common/ConstantsExtensions.hpp"

#include "engine/TextLanguage.hpp"
#include "records/master/battle.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

namespace App
{

namespace
{

// Falls back to the number, so that a value without a name still gives a distinct text: an unnamed
// 250 becomes "250".
template <class E>
std::string NameOrNumber(E value)
{
    const std::string_view name = NameOf(value);
    return name.empty() ? std::to_string(int64_t(value)) : std::string(name);
}

} // namespace

std::string GetSpriteContainerName(MstAttributionEnum attribution)
{
    const std::string_view name = NameOf(attribution);
    // D2 pads to two digits, so value 1 named Fire gives "Atr01_Fire". An unnamed attribution
    // shares the picture for none.
    return name.empty() ? "Atr00_None" : Format("Atr{0:D2}_{1}", {int32_t(attribution), name});
}

std::string GetSpriteContainerName(MstCharaStatusTypeEnum statusType)
{
    // Three digits here, but four for ailments below. An unnamed 250 gives "250_250".
    return Format("{0:D3}_{1}", {int32_t(statusType), NameOrNumber(statusType)});
}

std::string GetSpriteContainerName(MstStatusAilmentEnum ailment)
{
    return Format("{0:D4}_{1}", {int32_t(ailment), NameOrNumber(ailment)});
}

std::string GetSpriteContainerName(MstProcTypeEnum procType) { return NameOrNumber(procType); }

std::string GetWeaponMaterialContainerName(MstWeaponMaterialEnum material)
{
    const std::string_view name = NameOf(material);
    // Invalid has to be tested separately, since it may well have a name of its own and would
    // otherwise be formatted like a real material.
    if (name.empty() || material == MstWeaponMaterialEnum::Invalid)
        return "Gold";
    return Format("{0:D3}_{1}", {int32_t(material), name});
}

std::string GetDisplayName(MstBattleDirectionEnum direction)
{
    // Read on every call, so a change of language shows at the next one. Languages other than
    // Japanese get the English words.
    const bool isJapanese = TextLanguage == "ja";
    switch (direction)
    {
    case MstBattleDirectionEnum::Front: return isJapanese ? "前" : "front";
    case MstBattleDirectionEnum::Back: return isJapanese ? "後" : "back";
    case MstBattleDirectionEnum::Side: return isJapanese ? "横" : "side";
    default: return "";
    }
}

std::string GetText(AbilityOrigin origin, const QueryContext& context)
{
    switch (origin)
    {
    case AbilityOrigin::Character: return context.Message(MstMessageTypeEnum::Character);
    case AbilityOrigin::SpiritBlessing:
    // Both spirit origins share one message, so the text does not tell a blessing from a
    // protection.
    case AbilityOrigin::SpiritProtection: return context.Message(MstMessageTypeEnum::Spirit);
    default: return "";
    }
}

Colour GetColor(ActorGroup group)
{
    switch (group)
    {
    case ActorGroup::Enemy: return {1, 0, 0, 1};
    case ActorGroup::Player: return {0, 1, 1, 1};
    default: return {1, 1, 1, 1};
    }
}

EnemySpriteType GetEnemySpriteType(MstWdEnemyTypeEnum enemyType)
{
    switch (enemyType)
    {
    case MstWdEnemyTypeEnum::Weak: return EnemySpriteType::Common01;
    case MstWdEnemyTypeEnum::Strong: return EnemySpriteType::Common02;
    // Secret never comes out of this mapping; a caller that wants it must choose it itself.
    default: return EnemySpriteType::Normal;
    }
}

} // namespace App
