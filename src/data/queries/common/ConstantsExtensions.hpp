// Names of pictures, colours and other fixed answers for the values of enumerations.
#pragma once
#include "core/actor/ActorGroup.hpp"
#include "core/App.hpp"
#include "data/queries/common/Constants.hpp"
#include "data/rules/QueryContext.hpp"
#include "engine/Maths.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/wall_defense_names.hpp"
#include "records/master/weapon_names.hpp"

namespace App
{

std::string GetSpriteContainerName(MstAttributionEnum attribution); // "Atr01_Fire"
std::string GetSpriteContainerName(MstCharaStatusTypeEnum statusType); // "001_MaxHitPoint"
std::string GetSpriteContainerName(MstStatusAilmentEnum ailment); // "0900_Down"
std::string GetSpriteContainerName(MstProcTypeEnum procType); // "Death"
std::string GetWeaponMaterialContainerName(MstWeaponMaterialEnum material); // "001_Blue"

std::string GetDisplayName(MstBattleDirectionEnum direction);
std::string GetText(AbilityOrigin origin, const QueryContext& context = {});
Colour GetColor(ActorGroup group);
EnemySpriteType GetEnemySpriteType(MstWdEnemyTypeEnum enemyType);

// Whether `leftValue` stands in this relation to `rightValue`; no relation is never true.
template <class T>
bool IsOk(MstCompareExpressionEnum expression, const T& leftValue, const T& rightValue)
{
    switch (expression)
    {
    case MstCompareExpressionEnum::AndUp: return leftValue >= rightValue;
    case MstCompareExpressionEnum::Equal: return leftValue == rightValue;
    case MstCompareExpressionEnum::AndUnder: return leftValue <= rightValue;
    case MstCompareExpressionEnum::Over: return leftValue > rightValue;
    case MstCompareExpressionEnum::Under: return leftValue < rightValue;
    default: return false;
    }
}

} // namespace App
