#pragma once
#include "dialogs/Dialog.hpp"
#include "engine/ui/Gestures.hpp"

namespace App
{

// Help in pictures: one or more pages that the player turns by button or stroke. The dialog's own button leads on to
// the next page until there is none.
class ImageDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        enum class OperationMode
        {
            Ok,
            YesNo // a question that stays on every page
        };
        OperationMode OpeMode = OperationMode::Ok;
        std::vector<std::string> Sprites; // the pictures' names, one a page
        std::vector<std::string> Captions; // what is said on each, if anything is
        Callback<void(Dialog::ButtonType)> OnClick;
        bool IsHomeEvent = false; // in the frame of an event at home, not of a lesson
    };

    static Routine Show(std::string title, Setting setting);
    void Initialize(Setting setting);

    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void SetCurrentPage(size_t page);
    void OnClickPageNext();
    void OnClickPageBack();
    void OnSwipe(const Swipe& swipe);
    bool CanTurn() const;

    Handle<Image> _curretImage;
    Handle<Label> _caption;
    Handle<Gestures> _quickSwipe;
    Handle<AppButton> _pageBack, _pageNext;
    Handle<SceneObject> _pageIconTop, _baseTutorial, _baseHomeEvent;
    Ref<const Template> _pageIcon; // copied for every page
    Colour _default, _current; // of its copies

    Setting _setting;
    Handle<Dialog> _parentDialog;
    size_t _currentPageIndex = 0;
    std::vector<Handle<Image>> _pageIcons;
};

} // namespace App
