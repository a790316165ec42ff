#pragma once
#include "engine/ClipPlayer.hpp"
#include "kit/icons/PanelPointIcon.hpp"
#include "kit/levelup/CommonLevelUpParamListItem.hpp"
#include "kit/marks/RarityBreakResultAbility.hpp"
#include "kit/Rows.hpp"
#include "records/master/player_style_names.hpp"

namespace App
{

// What a coat's new star brings: points for its panels, values that rise, panels that open:
// kit/RarityBreakStatus.json
class RarityBreakResultStatus final : public QelComponent
{
public:
    static constexpr int MaxPanelCount = 8;

    RarityBreakResultAbility::Tapped OnTapAbilityItem; // to be set before Initialize

    // `isBroke`: the player has the star already. `beforePartRarityBreakCnt`: how much of it was paid for before.
    void Initialize(
        int64_t styleId, int64_t beforeRarityId, int64_t afterRarityId, int beforePartRarityBreakCnt, bool isBroke);
    Routine PlayIn();
    void PlayPanelPtLoopAnim();

private:
    void Bind(SceneFields& fields) override;
    void ShowPanelPoints(int64_t styleId, int64_t gained, bool isBroke);
    void ShowAbilities(const MstPlayerStyleRecord& style, int64_t rarityId);

    Handle<ClipPlayer> _statusAnimation; // "In", "Loop"
    Handle<ClipPlayer> _panelPtAnimation; // "In", "Appeal", "Loop"
    Handle<SceneObject> _comLevelUpParamLayout, _resultAbilityLayout, _abilityTitle;
    Ref<const Template> _comLevelUpParamItem, _resultAbilityItem;
    Handle<Label> _addPanelPointText, _totalPanelPointText, _totalPanelPointEffText;
    Handle<PanelPointIcon> _panelPointIcon;
    Rows<CommonLevelUpParamListItem> _params;
    Rows<RarityBreakResultAbility> _abilities;
};

} // namespace App
