/*
 * Lists a fighter's resistances, first against bad status ailments, then against proc types. Both
 * kinds are gathered into one vector of sprite, title and defense, from which the rows are filled.
 */
#include "battle/hud/sheet/CharacterAilmentInfo.hpp"

#include "battle/hud/StatusSprites.hpp"
#include "battle/rules/attack/HitEffects.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterAilmentInfo)
HOVRA_COMPONENT(CharacterAilmentInfoItem)

void CharacterAilmentInfo::Initialize(const EntityStatus& fighter)
{
    struct Resistance
    {
        std::string Sprite, Title;
        int64_t Defense;
    };
    std::vector<Resistance> all;
    // Walks the enum itself, so a new ailment gets a row as soon as IsBad accepts it.
    for (const EnumMember& member : ValuesOf<MstStatusAilmentEnum>())
        if (const auto ailment = MstStatusAilmentEnum(member.Value); IsBad(ailment))
            all.push_back({GetSpriteContainerName(ailment), GetDisplayName(ailment),
                GetDefenseByStatusAilment(fighter, ailment)});
    // None is a member of the enum too, but nothing that could be resisted.
    for (const EnumMember& member : ValuesOf<MstProcTypeEnum>())
        if (const auto procType = MstProcTypeEnum(member.Value); procType != MstProcTypeEnum::None)
            all.push_back(
                {GetSpriteContainerName(procType), GetDisplayName(procType), GetDefenseByProcType(fighter, procType)});
    _list.Show(_prefab, _layoutGroup, all, [](CharacterAilmentInfoItem* item, const Resistance& resistance)
        { item->Initialize(resistance.Sprite, resistance.Title, resistance.Defense); });
}

void CharacterAilmentInfoItem::Initialize(const std::string& sprite, const std::string& title, int64_t defense)
{
    _imageIcon->Picture = GetStatusPicture(sprite);
    // Without a picture the image is switched off rather than drawn empty.
    _imageIcon->SetEnabled(!_imageIcon->Picture.empty());
    UIUtil::SetText(_textTitle, title);
    // Whole per cent, with the rest cut off: 2550 shows as 25, and 99 as 0.
    UIUtil::SetText(_textEffect, std::to_string(defense / 100));
}

} // namespace App
