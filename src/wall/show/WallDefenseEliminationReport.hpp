#pragma once
#include "dialogs/Screen.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "wall/show/WallDefenseCutinEliminationClear.hpp"
#include "wall/show/WallDefenseEliminationReportBg.hpp"
#include "wall/show/WallDefenseEliminationReportCount.hpp"
#include "wall/show/WallDefenseEliminationReportGauge.hpp"

namespace App
{

// How far everybody together has driven the storm back: wall/EliminationReport.json. What is new since the player last
// looked is played, and a tap closes it; without news the player looks round until they go back.
class WallDefenseEliminationReport final : public Screen
{
public:
    void Initialize(const Ref<const MstWdRecord>& wdRecord, int64_t beforeLevel, int64_t currentLevel);
    bool IsFinish() const { return _isFinished; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    bool IsIdle() const override { return _isWaiting && Screen::IsIdle(); }
    void OnTapBack() override;
    void OnClickBlock();

    Routine Play();
    Routine PlayNews();
    Routine PlayMissionClear();
    Routine PlayBoss();
    Routine ShowHelp();
    Routine ShowInformation();
    void SetWaiting(bool isWaiting);

    Handle<SceneObject> _content, _headerObj, _nullCutIn, _tapPrompt;
    Handle<CanvasGroup> _controls; // not on a picture
    Handle<ClipPlayer> _animation; // "In", "Loop", "Out"
    Handle<Label> _title;
    Handle<WallDefenseEliminationReportBg> _bg;
    Handle<WallDefenseEliminationReportCount> _count;
    Handle<WallDefenseEliminationReportGauge> _gauge;
    Handle<WallDefenseCutinEliminationClear> _cutIn;
    Handle<TapScreen> _tapScreen;
    Handle<AppButton> _blockButton, _backButton, _howToPlayButton, _infoButton; // the first one lies below all others
    Handle<CaptureScreenButton> _captureButton;

    Ref<const MstWdRecord> _wdRecord;
    WallDefenseEliminationReportSetting _setting;
    bool _hasNews = false;
    bool _isWaiting = false; // for the player
    bool _isClosed = false, _isFinished = false;
};

} // namespace App
