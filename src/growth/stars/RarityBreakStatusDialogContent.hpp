/*
 * Dialog content that compares one style before and after a rise to a given rarity, along with the
 * cost; MakeSetting prepares the dialog and Initialize fills it from the same two ids.
 */
#pragma once
#include "art/living/LivingPicture.hpp"
#include "dialogs/DialogContent.hpp"
#include "growth/stars/StylePlate.hpp"
#include "kit/icons/StarOfFateIcon.hpp"
#include "kit/marks/RarityBreakResultStarList.hpp"
#include "kit/marks/RarityBreakResultStatus.hpp"

namespace App
{

// What the next star would bring, and what it takes.
class RarityBreakStatusDialogContent final : public DialogContent
{
public:
    // rarityId is the star aimed at; the present one is looked up by Initialize.
    static Ref<Dialog::Setting> MakeSetting(int64_t styleId, int64_t rarityId);
    void Initialize(int64_t styleId, int64_t rarityId);

private:
    void Bind(SceneFields& fields) override;

    Handle<StylePlate> _plate;
    Handle<LivingPicture> _styleImage;
    Handle<StarOfFateIcon> _starOfFateIcon;
    Handle<RarityBreakResultStatus> _resultStatus;
    Handle<RarityBreakResultStarList> _currentStarList, _afterStarList;
    Handle<Label> _needNumText, _haveNumText, _afterNumText;
    Handle<SceneObject> _notEnoughText;
};

} // namespace App
