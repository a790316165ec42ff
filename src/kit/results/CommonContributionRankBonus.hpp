#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/event_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// What the player's rank in a contribution event brings: a plate in the rank's colour, hidden when there is nothing.
class CommonContributionRankBonus final : public QelComponent
{
public:
    enum class BonusInfoType
    {
        None, // the rank alone
        ApFreeRecover,
        WeaponDropRateUp,
        WeaponUpgradeRateUp
    };

    void Initialize(int64_t contributionEventId, BonusInfoType bonusInfoType);
    void Initialize(BonusInfoType bonusInfoType); // in the event that runs

private:
    void Bind(SceneFields& fields) override;
    void Show(const MstContributionRankSettingRecord* setting, BonusInfoType bonusInfoType);

    Handle<ColorContainer> _rankBonusBaseColorContainer; // "SS", "S", "A" to "D"
    Handle<Image> _rankBonusBase;
    Handle<Label> _anotherBonusInfoText;
    Handle<ClipPlayer> _animation; // "Default", while a bonus is told
};

} // namespace App
