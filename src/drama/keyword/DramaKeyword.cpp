/*
 * Opens and closes one window that explains a keyword. The window and the button around it both
 * lead to Close, which hides the two and then tells whoever called Show; _isShown keeps a second
 * Close from telling them again.
 */
#include "drama/keyword/DramaKeyword.hpp"

#include "drama/keyword/KeywordInfoWindow.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeyword)

void DramaKeyword::Bind(SceneFields& fields) { fields.Bind(NAMED(_infoWindow, _keywordInfoBackButton)); }

void DramaKeyword::OnAwake()
{
    UIUtil::AddListener(_keywordInfoBackButton, {this, &DramaKeyword::Close});
    DramaPart::OnAwake();
}

void DramaKeyword::Show(const Ref<const KeywordData>& keyword, Callback<void()> onClosed)
{
    // A call that is turned away drops its onClosed without ever calling it.
    if (!keyword || _isShown)
        return;
    _callback = std::move(onClosed);
    Display(true);
    _infoWindow->Initialize(keyword, {this, &DramaKeyword::Close});
}

void DramaKeyword::Close()
{
    if (!_isShown)
        return;
    // Hidden before the callback runs, so that a Close from within it does nothing.
    Display(false);
    _callback();
}

void DramaKeyword::Display(bool isShown)
{
    _isShown = isShown;
    UIUtil::SetDisplay(_infoWindow, isShown);
    UIUtil::SetDisplay(_keywordInfoBackButton, isShown);
}

} // namespace App
