#pragma once
#include "dialogs/DialogContent.hpp"
#include "platform/web/WebViewDefine.hpp"
#include "records/master/web.hpp"
#include "ui/AppToggle.hpp"

#include <array>

namespace App
{

// The harbour's notice board: a tab for what is new, one for what goes on, one for what was put right.
class OperatorInfoDialogContent final : public DialogContent
{
public:
    struct Setting
    {
        Callback<void(WebViewDefine::CustomSchemeInfo)> OnReceiveCustomSchemeInfo; // the board closes then
        MstWebTypeEnum FirstInfoType = MstWebTypeEnum::InfoUpdate; // the tab, and on it
        std::string FirstUri; // the notice with that link, above all others
    };

    static Routine Show(Setting setting); // ends when it is closed
    void Initialize(Setting setting);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetBadge();
    void ShowNotices(MstWebTypeEnum type);
    Routine Follow(std::string link);

    std::array<Handle<AppToggle>, 3> _tabs;
    std::array<Handle<SceneObject>, 3> _badges;
    Handle<SceneObject> _items, _empty;
    Ref<const Template> _notice;
    Handle<AppButton> _closeButton;
    Setting _setting;
};

} // namespace App
