#pragma once
#include "dialogs/Screen.hpp"
#include "engine/ui/Canvas.hpp"
#include "gear/WorkshopRequest.hpp"
#include "growth/stars/GetPanelPointWindow.hpp"
#include "growth/stars/JoinOrderWindow.hpp"
#include "growth/stars/RarityBreakQuestOpen.hpp"
#include "growth/styles/StyleSelectList.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "menus/side/CommonMenuObject.hpp"

namespace App
{

// Where Buttons are spent. The player picks a coat, and is shown the one thing that can be done with it now: its next
// star, Thread for one that has them all, or an order for one that isn't there yet.
class RarityBreakSequence final : public Screen
{
public:
    struct CustomOpenSetting : WorkshopRequest // with OnTapBack it lies over another screen, until that style is done
    {
        static constexpr auto Scene = SceneDefine::StaticScene::RarityBreak;
        int64_t TargetStyleId = 0;
    };

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void OnTapBack() override;

    Routine Begin();
    Routine ShowTutorials();
    void SetupStyleList();

    // Whatever can be done with the style now; afterwards the player is back where they came from.
    Routine OpenStyle(Ref<PlayerStyleData> style);
    Routine ShowWindow(Handle<StarWindow> window, int64_t styleId, MstMessageTypeEnum title);
    Routine ShowStyleList();
    Routine Refuse(Ref<PlayerStyleData> style, bool hasMoreStars);
    Routine OfferQuest(int64_t styleId, int64_t rarityId);
    Routine ShowCharaInfo(int64_t styleId);

    bool IsOverlay() const { return _request && _request->OnTapBack; }
    void OpenMenu();

    Handle<Canvas> _canvas;
    Handle<Label> _titleText;
    Handle<AppButton> _backButton;
    Handle<StyleSelectList> _styleSelectList;
    Handle<RarityBreakQuestOpen> _rarityBreakQuestOpen;
    Handle<GetPanelPointWindow> _getPanelPointWindow;
    Handle<JoinOrderWindow> _joinOrderWindow;
    Handle<SceneObject> _headerStarOfFate, _headerPanelPoint;
    Handle<StarOfFateIcon> _starOfFateIcon;
    Handle<PanelPointIcon> _panelPointIcon;
    Handle<Label> _starOfFateNumText, _panelPointNumText;
    Handle<CommonMenuObject> _commonMenuObject;

    Ref<CustomOpenSetting> _request; // none: the player picks one
    Handle<StarWindow> _window; // the one that is open
};

} // namespace App
