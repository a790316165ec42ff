#pragma once
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "records/user/profile.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Who looked at whom, and what was shown around: friend/SnsPortalWindow.json. Hearts are sent when the player leaves.
class SnsPortalWindow final : public Screen
{
public:
    // Until it is closed. The player is asked first to link an account, without which it stays shut.
    static Routine Show(Handle<SceneObject> parent);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;

    Routine GetList();
    void UpdateDisplay();
    void ShowPoints();
    void OnUpdateItem(int index, SceneObject* cell);
    Routine ShowPresenter(Ref<ProfileDisplayData> presenter, bool isProfile);
    Reply<bool> PostGoods(); // whether they were taken
    Routine Leave(Callback<void()> go); // once the hearts have been taken

    Handle<SceneObject> _root, _emptyText, _missionTop, _missionNext, _missionAchieve;
    Handle<QelUIEndlessGrid> _grid;
    Handle<Label> _totalPoint, _missionRemainPoint;
    Handle<AppButton> _goMissionButton, _backButton;

    Time _preLastCheckTime;
    List<Ref<SnsHistoryData>> _historyList = List<Ref<SnsHistoryData>>::Empty(); // the latest first
    List<Ref<SnsHistoryData>> _goods = List<Ref<SnsHistoryData>>::Empty(); // not sent yet
};

} // namespace App
