/*
 * Small steps for presenting a word: hiding the message window, putting the book picture on images
 * and writing the word on labels.
 */
#include "drama/keyword/KeywordPage.hpp"

#include "drama/player/DramaSystem.hpp"
#include "drama/stage/DramaResourceHolder.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "ui/UIUtil.hpp"

namespace App::KeywordPage
{

Routine HideTalkWindow()
{
    constexpr float HideDuration = 0.3f;
    if (const auto talk = DramaSystem::Instance()->DramaTalk())
        co_yield talk->HideMessageWindow(HideDuration);
}

void ShowBook(const std::vector<Handle<Image>>& images)
{
    const auto holder = DramaSystem::Instance()->DramaResourceHolder();
    // Looked up once for all images. Without a holder or a picture the loop changes nothing, so
    // the images keep what they had.
    const auto book = holder ? holder->GetPropsImage(DramaResourceHolder::BookPropsId) : nullptr;
    for (const auto& image : images)
        if (image && book)
            image->SetPicture(book);
}

void Write(const std::vector<Handle<QelUIRubyText>>& labels, const std::string& word)
{
    for (const auto& label : labels)
        UIUtil::SetText(label, Text(word));
}

} // namespace App::KeywordPage
