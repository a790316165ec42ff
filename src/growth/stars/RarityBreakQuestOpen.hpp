#pragma once
#include "growth/stars/RarityBreakParamInfo.hpp"
#include "growth/stars/StarWindow.hpp"
#include "kit/coast/WorldMapQuestSelectItem.hpp"
#include "kit/marks/StarOfFateGauge.hpp"

namespace App
{

// A coat's next star: its Buttons open the memory that has to be lived through first. Whoever hasn't enough for the
// last one may sew on a sixth of it at a time.
class RarityBreakQuestOpen final : public StarWindow
{
public:
    Callback<void(std::string title)> OnSetHeaderText;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    bool Initialize() override;
    Routine Execute() override;

    void ShowQuest();
    void UpdateUiText();
    void UpdateQuestText();
    void UpdatePartText();
    Routine Send();
    Routine SendPartRarityBreak();
    Routine OfferQuest();
    Routine PlayCutIn(std::string text);
    Routine ShowPartInfo(bool isResult, int64_t before, int64_t after);

    Handle<SceneObject> _nullCutIn, _nullWindow;
    Handle<WorldMapQuestSelectItem> _questSelectItem;
    Handle<StarOfFateGauge> _starOfFateGauge;
    Handle<RarityBreakParamInfo> _rarityBreakParamInfo;
    Handle<Label> _infoTitleText, _infoMessageText, _executeButtonText, _partRarityBreakExecuteText,
        _partRarityBreakText;
    Handle<SceneObject> _partRarityBreakCover;
    Handle<AppButton> _partRarityBreakInfoButton;
    Ref<const Template> _rarityBreakQuestOpenCutIn, _partRarityBreakInfoWindow;
    int32_t _partRarityBreakTextSize = 31;

    Ref<const MstQuestRecord> _quest; // which the Buttons open; none when it isn't a single one
    int64_t _targetOpenRarity = 0, _targetOpenRarityNeedNum = 0;
    bool _isPartRarityBreak = false;
    int64_t _targetPartRarityBreakCount = 0;
};

} // namespace App
