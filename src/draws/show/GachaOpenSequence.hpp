#pragma once
#include "draws/menu/GachaButton.hpp"
#include "draws/menu/GachaScreen.hpp"
#include "draws/show/GachaResultListItem.hpp"
#include "engine/Scene.hpp"
#include "kit/Rows.hpp"

namespace App
{

// Shows what a draw has brought, over the scene that asked for it: GachaManager::Open. The player may draw again.
class GachaOpenSequence final : public GachaScreen
{
public:
    static Handle<GachaOpenSequence> Instance() { return Scene::FindComponent<GachaOpenSequence>(); }
    bool IsEnd() const { return _isEnd; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void OnTapBack() override;

    void ShowStamps();
    void ShowRetry();
    Routine ShowNotices(); // what came on top, and a full card of stamps
    Ref<Dialog::Setting> MakeCollectedBarStampNotice();
    Routine Retry();

    Handle<SceneObject> _listItemRoot, _secondRope, _barStamp;
    Ref<const Template> _listItemTemplate;
    Handle<AppButton> _backButton;
    Handle<GachaButton> _retryButton;
    Handle<GachaBarStampIcon> _barStampIcon;
    Handle<Label> _beforeBarStampNum, _afterBarStampNum;

    Ref<GachaManager::OpenSetting> _openSetting;
    Rows<GachaResultListItem> _resultListItems;
    bool _isEnd = false;
};

} // namespace App
