#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/master/event.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// What a rank is rewarded with: missions/RankReward.json
class ContributionRankRewardListItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<const MstContributionRankSettingRecord> Rung;
        Ref<ItemModel> Item;
        bool IsReceiveEnable = false, IsReceived = false; // reached, and then taken
    };

    void Initialize(const Setting& setting);
    bool PlayReceiveAnimation(); // false when there is nothing to receive
    bool IsAnimationPlaying() const { return !UIUtil::IsFinishedNormalizedTime(_animation, "To_02_03"); }

private:
    void Bind(SceneFields& fields) override;

    Handle<ItemModelIcon> _itemIcon;
    Handle<ClipPlayer> _animation; // "Loop_01" out of reach, "Loop_02" reached, "To_02_03", "Loop_03" received
    Handle<ContributionRankIcon> _rankIcon;
    Handle<Label> _rankText, _borderText, _itemNameText, _itemNumText;
    bool _isReceivable = false;
};

// All of them, from the lowest rank on: missions/RankRewardDialogContent.json. Whoever opens it closes it.
class ContributionRankRewardDialogContent final : public DialogContent
{
public:
    void Initialize(const Ref<const MstContributionEventRecord>& event);
    Routine PlayReceivedItemAnimations();
    void CloseDialog() { _parentDialog->ForceClose(); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_grid)); }

    Handle<QelUIEndlessGrid> _grid;
    std::vector<ContributionRankRewardListItem::Setting> _rewards;
};

} // namespace App
