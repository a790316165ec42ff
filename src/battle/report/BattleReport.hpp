#pragma once
#include "battle/report/BattleReportDetail.hpp"
#include "battle/report/BattleReportSummary.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "hub/sns/SnsQuestData.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// What happened in a fight: in short, and what each of the crew did. The fight's scene has to be there still. Whoever
// opens it hides it again once it has finished, and may open it as often as the player likes: battle/BattleReport.json
class BattleReport final : public Screen
{
public:
    struct Setting
    {
        bool DisplayOnlyDetail = false;
        bool EnableTapScreen = false; // a tap anywhere closes it
    };

    void Initialize(Setting setting);
    bool IsFinish() const { return _isFinished; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { _isFinished = true; }
    void OnTapSummary() { ShowPage(false); }
    void OnTapDetail() { ShowPage(true); }
    void ShowPage(bool isDetail);
    static std::string GetMessage(MstMessageTypeEnum message, const SnsQuestData& quest, int64_t enemyId);

    Handle<Label> _textMessage;
    Handle<BattleReportSummary> _battleReportSummary;
    Handle<BattleReportDetail> _battleReportDetail;
    Handle<AppButton> _buttonBack, _buttonSummary, _buttonDetail, _buttonScreen;
    Handle<CaptureScreenButton> _captureScreenButton;
    Handle<CanvasGroup> _captureHideRoot; // isn't on the picture
    bool _isFinished = false;
};

} // namespace App
