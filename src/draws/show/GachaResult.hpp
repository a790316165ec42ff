#pragma once
#include "draws/menu/GachaButton.hpp"
#include "draws/show/GachaResultListItem.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "kit/Rows.hpp"
#include "menus/side/CommonGemInfo.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// All that a draw has brought on one page, and the ways on from there.
class GachaResult final : public QelComponent
{
public:
    Callback<void()> OnBack, OnConfirmRedraw, OnCharge;
    Callback<void()> OnRetry; // the price was agreed to
    Callback<void(Ref<GachaOpenData>)> OnLookBack; // a card was tapped

    void Initialize(const List<Ref<GachaOpenData>>& units, const GachaManager::OpenSetting& setting);
    // What came on top, the next round of a draw with steps, a full card of stamps. Only then it can be used.
    Routine ShowNotices(Ref<GachaManager::OpenSetting> setting, Callback<void(int64_t gachaId)> onExchange);
    void SetCloseButtonOnly(); // the player has taken what was drawn
    void SetShared(Ref<GachaOpenData> unit); // what is shown around: this one, or none for all of them

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _gemInfo->UpdateGenNum(); }

    SnsContents::Data Tell() const;
    void ShowStamps(const GachaManager::OpenSetting& setting);
    void ShowButtons(const Ref<const MstGachaSetRecord>& set);
    Routine CheckStepUpLoopChangeDialog(Ref<const MstGachaSetRecord> set);
    Routine ShowCollectedBarStampDialog(int64_t gachaId, int64_t barStamp, Callback<void(int64_t gachaId)> onExchange);

    Handle<AppButton> _backButton, _retryRedrawButton, _confirmRedrawButton, _closeButton;
    Handle<GachaButton> _retryButton;
    Handle<SceneObject> _listItemRoot, _secondRope;
    Ref<const Template> _listItemTemplate;
    Handle<CommonGemInfo> _gemInfo;
    Handle<SceneObject> _noRoom;
    Handle<SceneObject> _barStamp;
    Handle<GachaBarStampIcon> _barStampIcon;
    Handle<Label> _beforeBarStampNum, _afterBarStampNum;
    Handle<CaptureScreenButton> _captureScreenButton;
    Handle<CanvasGroup> _captureHideRoot; // isn't on the picture
    List<Ref<GachaOpenData>> _units;
    Ref<GachaOpenData> _shared;
    std::string _gachaName; // as a tag
    Handle<SceneObject> _touchBlock;
    Handle<Director> _director; // hangs up one card after the other
    Rows<GachaResultListItem> _resultListItems;
    bool _isBoxed = false; // some of it waits among the gifts, or would
};

} // namespace App
