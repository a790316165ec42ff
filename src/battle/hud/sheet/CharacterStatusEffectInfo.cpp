/*
 * Gathers a fighter's effects and ailments into one list and shows a row for each. The two kinds
 * of data meet in CharacterStatusEffectInfoItem::Show(), which fills the icon, the labels, the
 * turns and the text for a tap. The list is a picture of the moment Initialize() ran.
 */
#include "battle/hud/sheet/CharacterStatusEffectInfo.hpp"

#include "battle/hud/StatusSprites.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "ui/UIUtil.hpp"

#include <variant>

namespace App
{

HOVRA_COMPONENT(CharacterStatusEffectInfo)
HOVRA_COMPONENT(CharacterStatusEffectInfoItem)

void CharacterStatusEffectInfo::Initialize(const EntityStatus& fighter)
{
    // A variant lets both kinds stand in one list, so that a single Show() lays out all rows with
    // the effects before the ailments.
    std::vector<std::variant<StatusEffectData, StatusAilmentData>> all;
    for (const StatusEffectData& effect : fighter.GetDispStatusEffectDatas())
        all.emplace_back(effect);
    // EffectGuard gets no row here, and an ailment for which the fighter returns null adds none
    // either.
    for (const EnumMember& kind : ValuesOf<MstStatusAilmentEnum>())
        if (const auto ailment = MstStatusAilmentEnum(kind.Value); ailment != MstStatusAilmentEnum::EffectGuard)
            if (const StatusAilmentData* data = fighter.GetStatusAilmentDataByTurn(ailment))
                all.emplace_back(*data);
    _list.Show(_prefab, _layoutGroup, all,
        [this](CharacterStatusEffectInfoItem* item, const auto& each)
        {
            // The type held by the variant picks the matching Initialize() overload.
            std::visit([item](const auto& data) { item->Initialize(data); }, each);
            item->OnClickAction = OnClickAction;
        });
    // Goes back to the start, or the offset from the fighter shown before would stay.
    _scrollView->SetOffset({});
}

void CharacterStatusEffectInfoItem::Bind(SceneFields& fields)
{
    CharacterInfoItem::Bind(fields);
    fields.Bind(NAMED(_statusEffectIcon, _textTitle, _textDescription));
}

void CharacterStatusEffectInfoItem::Initialize(const StatusEffectData& effect)
{
    Show(GetStatusEffectSprite(effect, false), effect.Turn, effect.GetRank(), effect.GetDescriptionParam(),
        effect.GetDescriptionText());
}

void CharacterStatusEffectInfoItem::Initialize(const StatusAilmentData& ailment)
{
    // An ailment passes a rank of 0, where an effect brings its own.
    Show(GetSpriteContainerName(ailment.StatusAilment), ailment.Turn, 0, GetDisplayName(ailment.StatusAilment),
        GetDisplayText(ailment.StatusAilment));
}

void CharacterStatusEffectInfoItem::Show(
    const std::string& sprite, int64_t turn, int32_t rank, const std::string& title, const std::string& text)
{
    _statusEffectIcon->Initialize(GetStatusPicture(sprite), turn, rank);
    UIUtil::SetText(_textTitle, title);
    UIUtil::SetText(_textDescription, text);
    // A negative turn count hides the turns; 0 is still shown.
    SetTurn(turn, turn >= 0);
    _text = text;
}

} // namespace App
