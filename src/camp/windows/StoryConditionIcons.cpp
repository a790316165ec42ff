/*
 * Builds the icons that tell how far a character's stories have come, and replays their animations
 * on request. Showing clears the old icons, asks the story progress for fresh data, and lays out
 * first the steps and then the people who are needed. The animation calls go to whatever icons the
 * latest showing left, so before the first one, or after a clearing, they do nothing.
 */
#include "camp/windows/StoryConditionIcons.hpp"

#include "data/user/UserDataExtensions.hpp"

namespace App
{

void StoryConditionIcons::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_gridCenterRoot, _gridTopRoot, _gridBottomRoot, _conditionIcon));
}

void StoryConditionIcons::Clear()
{
    // The list is emptied before the icons are destroyed, so no member still refers to them;
    // handles that are already empty are passed over.
    for (const auto& icon : std::exchange(_iconList, {}))
        if (icon)
            icon->GetSceneObject()->Destroy();
    _progressData = {};
}

void StoryConditionIcons::Add(SceneObject* row, const CharacterConditionIcon::Setting& setting)
{
    const auto icon = Instantiate<CharacterConditionIcon>(_conditionIcon, row);
    icon->Setup(setting);
    icon->Display();
    _iconList.push_back(icon);
}

void StoryConditionIcons::Show(const Setting& setting)
{
    using DispMode = CharacterConditionIcon::DispMode;
    Clear();
    _progressData =
        Hub<StoryProgress>()->CreateStoryProgressData(setting.Difficulty, setting.WorldLayerId, setting.CharaId);
    const auto& needed = _progressData.NeedCharaDatas;
    // Steps and faces share the limit of 8: 5 steps and 3 faces fit in the centre row, while 5 and
    // 4 make 9 and split into top and bottom.
    const bool isOneRow = size_t(_progressData.StepNumMax) + needed.size() <= GridNumMax;
    for (int32_t i = 0; i < _progressData.StepNumMax; ++i)
        Add(isOneRow ? _gridCenterRoot : _gridTopRoot,
            {.Parent = setting.Parent,
                .DispMode = i < _progressData.StepNo ? DispMode::StepAchieved : DispMode::StepBlank,
                .NowOpen = i == _progressData.StepNo});
    for (const auto& need : needed)
    {
        const bool isNow = need.OwnDramaId == setting.DramaSceneId;
        // The step at StepNo was marked in the loop above, so that mark has to go before this face
        // takes it.
        if (isNow) // it carries the mark alone
            for (const auto& icon : _iconList)
                icon->ResetNowOpen();
        const auto chara = GetCharaData(&Hub()->User(), need.CharaId);
        Add(isOneRow ? _gridCenterRoot : _gridBottomRoot,
            {.Parent = setting.Parent,
                .CharaId = need.CharaId,
                .UseSmallIcon = true,
                .ConditionDramaReaded = need.Readed,
                .ConditionCharaExists = chara != nullptr,
                .CharaAutoDisplay = true,
                .NowOpen = isNow,
                .Suspend = chara && chara->CurCharaStatus == CharaData::CharaStatus::Suspend});
    }
}

void StoryConditionIcons::PlayNowOpen()
{
    for (const auto& icon : _iconList)
        icon->PlayNowOpen();
}

void StoryConditionIcons::PlayNowOpenLoop()
{
    for (const auto& icon : _iconList)
        icon->PlayNowOpenLoop();
}

void StoryConditionIcons::SkipAnim()
{
    for (const auto& icon : _iconList)
        icon->SkipAnim();
}

} // namespace App
