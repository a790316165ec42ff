#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/rescue_names.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// Who has come down for the player, and whom they have brought along: rescue/Survived.json
class RescueSurvived final : public Screen
{
public:
    struct Setting
    {
        int64_t RescueId = 0;
        Ref<ProfileDisplayData> RescuerData;
        Ref<RentalPartyUnitData> RentalUnitData;
        int64_t RankingOrder = 0; // of the rescuer; below 1 for none
        Ref<const MstRescueLayerFloorRecord> FloorRecord; // where the player has waited
    };

    static Routine Show(Handle<SceneObject> parent, Setting setting); // ends when it is closed

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override {} // its button closes it
    bool IsIdle() const override { return Screen::IsIdle() && !_captureButton->IsCapturing(); }
    Routine Open(Setting setting);
    void ShowTexts();
    Routine Close();

    Handle<SceneObject> _root, _objFriend, _objRankInfo;
    Handle<AppButton> _btnOk;
    Handle<Image> _imgStyle;
    Handle<ClipPlayer> _anim; // "Out"
    Handle<Label> _textMessage, _textRank, _textRescuerInfo, _textApNum;
    Handle<CaptureScreenButton> _captureButton;
    SpriteManager::LoadInfo _loadInfo;
    Setting _setting;
};

} // namespace App
