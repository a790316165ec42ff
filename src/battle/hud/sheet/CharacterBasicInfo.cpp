/*
 * Fills the head of a fighter's sheet with species, name, level, face and hit points, all read
 * once when Initialize is called.
 */
#include "battle/hud/sheet/CharacterBasicInfo.hpp"

#include "battle/hud/FighterPicture.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterBasicInfo)

void CharacterBasicInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_imageChara, _textTitle, _textLevel, _textName, _textHpMax, _hpGauge));
}

void CharacterBasicInfo::Initialize(const EntityStatus& fighter)
{
    const int64_t most = fighter.Get(MstCharaStatusTypeEnum::MaxHitPoint);
    UIUtil::SetText(_textTitle, fighter.GetSpeciesText());
    UIUtil::SetText(_textName, fighter.GetName());
    UIUtil::SetText(_textLevel, std::to_string(fighter.Level()));
    UIUtil::SetText(_textHpMax, std::to_string(most));
    // The last value is the share of the maximum under penalty: 200 of 1000 gives 0.2. A maximum
    // of 0 gives 0 instead of a division by zero.
    _hpGauge->SetValue(
        fighter.Hp(), fighter.HpRate(), most > 0 ? float(fighter.GetMaxHpPenalty()) / float(most) : 0.0f);
    SetFace(_imageChara, &fighter, _loadInfo);
}

} // namespace App
