/*
 * Shows a row of pictures in a dialog, one page at a time. Show wraps the setting in a dialog, and
 * Initialize prepares the arrows, the swipe and the page icons once. Arrows, swipes and the
 * dialog's Next button all lead to OnClickPageNext or OnClickPageBack, which check the bounds.
 * SetCurrentPage then redraws everything that depends on the page.
 */
#include "dialogs/ImageDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ImageDialogContent)

void ImageDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_curretImage, _caption, _quickSwipe, _pageBack, _pageNext, _pageIconTop, _baseTutorial,
        _baseHomeEvent, _pageIcon, _default, _current));
}

Routine ImageDialogContent::Show(std::string title, Setting setting)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::move(title), "dialogs/ImageDialogContent");
    dialog->EnableHeader = !dialog->Title.empty();
    dialog->InitializeContent<ImageDialogContent>(std::move(setting));
    return DialogManager::OpenModal(dialog);
}

void ImageDialogContent::Initialize(Setting setting)
{
    _setting = std::move(setting);
    // A single picture gets neither close button nor page icons.
    const bool hasPages = _setting.Sprites.size() > 1;
    _parentDialog->SetCloseButton(hasPages);
    UIUtil::SetDisplay(_pageIconTop, hasPages);
    UIUtil::SetDisplay(_baseTutorial, !_setting.IsHomeEvent);
    UIUtil::SetDisplay(_baseHomeEvent, _setting.IsHomeEvent);
    UIUtil::AddListener(_pageBack, {this, &ImageDialogContent::OnClickPageBack});
    UIUtil::AddListener(_pageNext, {this, &ImageDialogContent::OnClickPageNext});
    if (_quickSwipe)
        _quickSwipe->OnSwipe.AddOnce({this, &ImageDialogContent::OnSwipe});
    // Without an icon template the list stays empty, and SetCurrentPage has nothing to tint.
    for (size_t i = 0; hasPages && _pageIcon && i < _setting.Sprites.size(); ++i)
        _pageIcons.push_back(Instantiate<Image>(_pageIcon, _pageIconTop));
    // Comes last, since it tints the icons made above.
    SetCurrentPage(0);
}

void ImageDialogContent::SetCurrentPage(size_t page)
{
    _currentPageIndex = page;
    const size_t count = _setting.Sprites.size();
    // Adding to the page instead of subtracting from the count keeps an empty list from wrapping
    // around: with 0 pictures, page 0 counts as the last, so there is no next arrow and the button
    // is Ok.
    const bool isLast = page + 1 >= count;
    UIUtil::SetDisplay(_curretImage, page < count);
    if (_curretImage && page < count)
        _curretImage->Picture = _setting.Sprites[page];
    // There may be fewer captions than pictures; the pages beyond them have none.
    const std::string caption = page < _setting.Captions.size() ? _setting.Captions[page] : "";
    UIUtil::SetText(_caption, Text(caption));
    // Hides the caption's parent too, so that no empty frame is left behind.
    if (_caption)
        UIUtil::SetDisplay(_caption->GetSceneObject()->Parent(), !caption.empty());
    for (size_t i = 0; i < _pageIcons.size(); ++i)
        _pageIcons[i]->Tint = i == page ? _current : _default;
    UIUtil::SetDisplay(_pageBack, page > 0);
    UIUtil::SetDisplay(_pageNext, !isLast);
    if (_setting.OpeMode == Setting::OperationMode::YesNo)
        _parentDialog->SetButtonSet(Dialog::ButtonSetType::YesNo);
    else
        _parentDialog->SetButtonSet(isLast ? Dialog::ButtonSetType::Ok : Dialog::ButtonSetType::Next);
}

bool ImageDialogContent::CanTurn() const { return _parentDialog->IsAllowUserInput(); }

void ImageDialogContent::OnClickPageNext()
{
    if (CanTurn() && _currentPageIndex + 1 < _setting.Sprites.size())
        SetCurrentPage(_currentPageIndex + 1);
}

void ImageDialogContent::OnClickPageBack()
{
    // The index is unsigned, so it must be above 0 before 1 is taken off.
    if (CanTurn() && _currentPageIndex > 0)
        SetCurrentPage(_currentPageIndex - 1);
}

void ImageDialogContent::OnSwipe(const Swipe& swipe)
{
    const bool isLeft = swipe.Direction == Swipe::Way::Left;
    // Strokes up or down are ignored, and so are all strokes while the dialog takes no input.
    if (!CanTurn() || (!isLeft && swipe.Direction != Swipe::Way::Right))
        return;
    AppButton::PlaySe(SeMap::SystemType::Slide);
    isLeft ? OnClickPageNext() : OnClickPageBack();
}

void ImageDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Next)
        OnClickPageNext();
    // Told of every button, Next included, and after the page has turned.
    _setting.OnClick(type);
}

} // namespace App
