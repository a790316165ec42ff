/*
 * Fills labels with drama texts: resolves their tags, sets one text on one or many labels, and
 * looks up keywords by level.
 */
#include "drama/destiny/DestinyChoicePart.hpp"

#include "drama/player/DramaManager.hpp"
#include "ui/QelUIRubyText.hpp"
#include "ui/text/FontTagResolver.hpp"
#include "ui/UIUtil.hpp"

namespace App::DestinyChoiceText
{

std::string Prepare(const std::string& message)
{
    FontTagResolver resolver;
    if (const auto story = DramaManager::Instance())
        resolver.SetHeroName(story->GetHeroName());
    resolver.SetMessage(message, false);
    return resolver.Message();
}

void Set(Label* label, const std::string& text)
{
    // A label with a ruby component gets its text through that; a null label falls through to
    // UIUtil.
    if (const auto readings = label ? label->Get<QelUIRubyText>() : nullptr)
        readings->SetText(text);
    else
        UIUtil::SetText(label, Text(text));
}

void Set(const std::vector<Handle<Label>>& labels, const std::string& text)
{
    for (const auto& label : labels)
        Set(label, text);
}

std::string GetWord(int64_t keywordId, int32_t level)
{
    const std::string word = DramaManager::GetKeywordWord(keywordId, level, false);
    // An id of 0 or more without a word shows as "Unknown"; a negative id stays empty.
    return word.empty() && keywordId >= 0 ? "Unknown" : word;
}

} // namespace App::DestinyChoiceText
