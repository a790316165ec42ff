/*
 * Draws a magic stone from its ability's sign, its short name and, where the layout has one, the
 * picture of the stone. Both forms of Initialize end in the one that takes an item, which blanks
 * everything before it fills in what it finds.
 */
#include "kit/icons/MagicStoneIcon.hpp"

#include "art/sprites/PicturePaths.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/gear/MstAccessoryRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/common.hpp"
#include "records/master/magic_stone.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(MagicStoneIcon)

void MagicStoneIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_iconImage, _shortTextRoot, _shortText));
    fields.BindOptional(NAMED(_glassImage));
}

void MagicStoneIcon::Initialize(int64_t magicStoneId)
{
    // The item lives only for this call, which is enough because the other Initialize doesn't keep
    // the pointer.
    const ItemModel item{.ItemType = MstItemTypeEnum::MagicStone, .ItemId = magicStoneId, .ItemCount = 1};
    Initialize(&item);
}

void MagicStoneIcon::Initialize(const ItemModel* item)
{
    // Cleared before the checks, so that a null item, another kind or an unknown id leaves the
    // icon blank and not with the last stone.
    ShowText("");
    ShowSign("");
    UIUtil::SetDisplay(_glassImage, false);
    if (!item || item->ItemType != MstItemTypeEnum::MagicStone)
        return;
    if (item->ItemId < 1)
        return SetQuestion();
    const auto stone = Master().Get<MstMagicStoneRecord>().Get(item->ItemId);
    if (!stone)
        return;
    ShowSign(GetPicturePath(GetAbilityCategoryRecord(GetAbilityElement(stone))));
    ShowText(stone->ShortName);
    if (_glassImage)
    {
        _glassImage->Picture = GetPicturePath(item);
        UIUtil::SetDisplay(_glassImage, true);
    }
}

void MagicStoneIcon::SetQuestion()
{
    ShowText("");
    ShowSign("icon/question");
}

void MagicStoneIcon::ShowText(const Text& text)
{
    UIUtil::SetDisplay(_shortTextRoot, !text.empty());
    UIUtil::SetText(_shortText, text);
}

void MagicStoneIcon::ShowSign(const std::string& picture)
{
    // An empty path hides the image, which is how Initialize clears the sign.
    _iconImage->Picture = picture;
    UIUtil::SetDisplay(_iconImage, !picture.empty());
}

} // namespace App
