/*
 * Shows a line of talk and writes it to the log once, whichever way it ends. UpdateCommand keeps
 * the line in two fields: _currentCommandTalk for showing it again in Skip, and _unlogged for the
 * log. Talk works out whether the same speaker goes on and starts the presenter, while Skip puts
 * the whole message up at once. Both call Log, and the first of them to do so empties _unlogged.
 */
#include "data/rules/QueryContext.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "records/master/chara.hpp"

namespace App
{

// One line by one person.
class DramaControlTalk final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        // Set here and not in the routine, so that Skip finds the line even if Talk hasn't reached
        // its log step.
        _currentCommandTalk = _unlogged = command->Talk;
        const bool hidesWindow = command->Talk && command->Talk->HideWindow; // with the tap that follows directly
        operation.AddSyncOperation(WaitFlagNone, command, Talk(command->Talk, forceSkip),
            forceSkip         ? DramaTapRequestType::None
                : hidesWindow ? DramaTapRequestType::Immediately
                              : DramaTapRequestType::Auto);
    }

    Routine Talk(Ref<const DramaCommandTalk> talk, bool forceSkip)
    {
        const auto drama = DramaSystem::Instance();
        const auto presenter = drama ? drama->DramaTalk() : nullptr;
        if (!presenter || !talk)
            co_return;
        presenter->SetWindowLayout(
            drama->GetSetting()->IsAdvMode() ? talk->WindowLayout : DramaTalkWindow::Layout::Default);
        // The speaker is replaced even when the line doesn't go on, so speakers 5, 5, 0, 5 give
        // one continuation, at the second line. The 0 in between breaks the run, and ids of 0
        // never continue.
        const int64_t oldCharaId = std::exchange(_oldCharaId, talk->CharaId);
        const bool goesOn = talk->CharaId > 0 && oldCharaId == talk->CharaId && presenter->IsShowMessageWindow()
            && !IsSide(talk->WindowLayout) && !presenter->IsPreWindowLayoutSide();

        // Has to come before the yield: StartTalk may take a while, and a skip during it must find
        // the line already logged.
        Log();
        co_yield presenter->StartTalk(talk, NameOf(*talk), forceSkip, goesOn);
        if (talk->HideWindow)
            presenter->RequestHideWindow(talk->UseFadeOut, talk->HideDelayTime);
    }

    bool IsSkipEnable() const override { return true; }
    Routine Skip(bool) override
    {
        const auto drama = DramaSystem::Instance();
        const auto presenter = drama ? drama->DramaTalk() : nullptr;
        if (!presenter || !_currentCommandTalk)
            co_return;
        // Does nothing if Talk has logged the line already.
        Log();
        const auto& talk = *_currentCommandTalk;
        const auto chara = Master().Get<MstCharaRecord>().Get(talk.CharaId);
        const bool isHero = chara && chara->CharaType == MstCharaTypeEnum::Hero;
        // An overwrite name goes first, then the name the player gave the hero, then the display
        // name from the record.
        const std::string name = !talk.OverwriteName.empty() ? std::string(talk.OverwriteName)
            : isHero                                         ? DramaManager::Instance()->GetHeroName()
                                                             : FieldOf(chara, &MstCharaRecord::DisplayName);
        presenter->ForceShowMessage(name, talk.Message, isHero);
    }

    static std::optional<std::string> NameOf(const DramaCommandTalk& talk)
    {
        return talk.UseOverwriteName ? std::optional<std::string>(talk.OverwriteName) : std::nullopt;
    }

    // Once, also when it is skipped before its speaker has come.
    void Log()
    {
        // The exchange takes the line out as it is read, which is what makes a second call
        // harmless.
        if (const auto talk = std::exchange(_unlogged, nullptr))
            DramaSystem::Instance()->GetDramaLogger().AddTalkLog(
                talk->CharaId, NameOf(*talk), talk->Message, talk->VoiceCueName);
    }

    // -1 matches no speaker above 0, so the first line is never taken as a continuation.
    int64_t _oldCharaId = -1; // who spoke before
    Ref<const DramaCommandTalk> _currentCommandTalk, _unlogged;
};

DRAMA_COMMAND(Talk, DramaControlTalk)

} // namespace App
