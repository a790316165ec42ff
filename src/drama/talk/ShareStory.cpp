#include "drama/talk/ShareStory.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/chara.hpp"

#include <ranges>

namespace App
{

namespace
{

std::string WithoutTags(const std::string& message)
{
    std::string text;
    bool isInTag = false;
    for (const char letter : message)
    {
        isInTag |= letter == '<';
        if (!isInTag)
            text += letter;
        isInTag &= letter != '>';
    }
    return text;
}

} // namespace

SnsContents::Data TellStory()
{
    const auto drama = DramaSystem::Instance();
    for (const auto& entry : std::views::reverse(drama->GetDramaLogger().GetLog()))
        if (const auto* line = std::get_if<DramaLogger::TalkLog>(&entry))
        {
            const auto chara = MasterdataAccessor::Instance().Get<MstCharaRecord>().Get(line->CharaId);
            const std::string speaker = line->CharaId ? GetDisplayName(chara) : "";
            return SnsContents::GetDramaData(
                line->OverwriteName.value_or(speaker), WithoutTags(line->Message), drama->GetSceneTitle());
        }
    return SnsContents::GetDramaData({}, {}, drama->GetSceneTitle());
}

} // namespace App
