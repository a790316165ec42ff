/*
 * Declares a row that keeps the step it was given and hands it back when tapped. The owner sets
 * OnTapItem and calls Initialize for each step to show.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "kit/coast/WorldMapIndicatorLayout.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/marks/CommonInfoTimeLimit.hpp"
#include "records/master/gacha_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A coat to try on: its next story and what is in the pocket: coast/TrialRow.json
class WorldMapTrialPlayItem final : public QelComponent
{
public:
    // Gets the step last passed to Initialize.
    Callback<void(Ref<const MstTrialPlayRecord> step)> OnTapItem;

    void Initialize(const Ref<const MstTrialPlayRecord>& step);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Image> _styleFaceIcon;
    Handle<Label> _categoryText, _dramaNameText;
    Handle<ItemModelIcon> _rewardItemIcon;
    Handle<WorldMapIndicatorLayout> _worldMapIndicator;
    Handle<CommonInfoTimeLimit> _commonInfoTimeLimit;
    Handle<AppButton> _button;
    // Belongs to the face icon's loading, one for each row.
    SpriteManager::LoadInfo _loadInfo;
    Ref<const MstTrialPlayRecord> _step;
};

} // namespace App
