#pragma once
#include "dialogs/DialogContent.hpp"
#include "platform/web/WebViewWindow.hpp"
#include "records/master/web.hpp"
#include "ui/AppToggle.hpp"

#include <array>

namespace App
{

// The harbour's notice board: a page for what is new, one for what goes on, one for what was put right.
class OperatorInfoDialogContent final : public DialogContent
{
public:
    struct Setting
    {
        Callback<void(WebViewDefine::CustomSchemeInfo)> OnReceiveCustomSchemeInfo; // the board closes then
        MstWebTypeEnum FirstInfoType = MstWebTypeEnum::InfoUpdate; // the tab, and on it
        std::string FirstUri; // another page than its own, once
    };

    static Routine Show(Setting setting); // ends when it is closed
    void Initialize(Setting setting);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void SetBadge();
    Routine ShowPage(); // until it is closed, and the board with it
    bool IsPageThere() const { return _page && (_page->IsLoadFinished() || _page->IsError()); }
    void ChangeTab(size_t tab);
    void Follow(WebViewDefine::CustomSchemeInfo info);

    std::array<Handle<AppToggle>, 3> _tabs;
    std::array<Handle<SceneObject>, 3> _badges;
    Handle<SceneObject> _pages;
    Ref<const Template> _srcWebView;
    Handle<AppButton> _closeButton;

    Setting _setting;
    Handle<WebViewWindow> _page;
    size_t _tab = 0;
    Coroutine _show;
};

} // namespace App
