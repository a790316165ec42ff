/*
 * Fills the rows of the log from the logged entries. Each SetData overwrites what its row showed,
 * so a row can be given another entry. The talk row resolves its text with its own font tag
 * resolver and keeps the voice cue for a later tap. The three keyword rows share one base, which
 * keeps id and level and hands them to the callback when the info button is tapped.
 */
#include "drama/talk/DramaLogListItems.hpp"

#include "core/util/StringDefine.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaLogListItemTalk)
HOVRA_COMPONENT(DramaLogListItemChoice)
HOVRA_COMPONENT(DramaLogListItemKeywordCollect)
HOVRA_COMPONENT(DramaLogListItemKeywordUpgrade)
HOVRA_COMPONENT(DramaLogListItemKeywordChoice)

// ---- a line

void DramaLogListItemTalk::WhenCreated()
{
    UIUtil::AddListener(_voiceButton, {this, &DramaLogListItemTalk::OnTapVoice});
}

void DramaLogListItemTalk::SetData(const DramaLogger::TalkLog& log)
{
    const auto drama = DramaSystem::Instance();
    const std::string heroName = DramaManager::Instance()->GetHeroName();
    _fontTagResolver.SetHeroName(heroName);
    // Without a running story or its settings the resolver keeps the monologue colour it had.
    if (drama && drama->GetSetting())
        _fontTagResolver.SetMonologueColorString(drama->GetSetting()->MonologueColor);

    // Id 0 stands for no character and isn't looked up.
    const auto chara = log.CharaId ? Master().Get<MstCharaRecord>().Get(log.CharaId) : nullptr;
    const bool isHero = IsHero(chara);
    const std::string speaker = isHero ? heroName : FieldOf(chara, &MstCharaRecord::DisplayName);
    // An overwritten name wins over hero and character alike, even when it is an empty string.
    UIUtil::SetText(_name, Text(log.OverwriteName.value_or(speaker)));
    _fontTagResolver.SetMessage(StringDefine::DeleteSize(log.Message), isHero);
    UIUtil::SetText(_message, Text(_fontTagResolver.Message()));
    _voiceCueName = log.VoiceCueName;
    // A line without a cue hides the button, so OnTapVoice isn't reached with an empty name.
    UIUtil::SetDisplay(_voiceButton, !_voiceCueName.empty());
}

void DramaLogListItemTalk::OnTapVoice()
{
    if (const auto drama = DramaSystem::Instance())
        drama->PlayVoiceDrama(_voiceCueName);
}

// ---- an answer

void DramaLogListItemChoice::SetData(const DramaLogger::ChoiceLog& log)
{
    UIUtil::SetText(_message, Text(log.Message));
}

// ---- a word

void DramaLogListItemKeyword::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_keyword, _infoButton));
    fields.BindOptional(NAMED(_message, _gained, _read));
}

void DramaLogListItemKeyword::WhenCreated()
{
    // Attached once at creation; SetKeyword then swaps just the values that OnTapInfo reads.
    UIUtil::AddListener(_infoButton, {this, &DramaLogListItemKeyword::OnTapInfo});
}

void DramaLogListItemKeyword::SetKeyword(int64_t keywordId, int32_t level, const OnInfo& onInfo)
{
    const std::string word = DramaManager::GetKeywordWord(keywordId, level, false);
    UIUtil::SetText(_keyword, Text(word));
    _keywordId = keywordId;
    _level = level;
    _onInfo = onInfo;
}

void DramaLogListItemKeyword::SetMessage(bool isVarnel) { UIUtil::SetText(_message, isVarnel ? _read : _gained); }

void DramaLogListItemKeywordCollect::SetData(const DramaLogger::KeywordCollectLog& log, const OnInfo& onInfo)
{
    SetKeyword(log.KeywordId, log.Level, onInfo);
    SetMessage(log.IsVarnel);
}

void DramaLogListItemKeywordUpgrade::SetData(const DramaLogger::KeywordUpgradeLog& log, const OnInfo& onInfo)
{
    SetKeyword(log.KeywordId, log.Level, onInfo);
    SetMessage(log.IsVarnel);
}

void DramaLogListItemKeywordChoice::SetData(const DramaLogger::KeywordChoiceLog& log, const OnInfo& onInfo)
{
    // A choice has no gained or read text, so SetMessage isn't called; that is why those fields
    // are bound as optional.
    SetKeyword(log.KeywordId, log.Level, onInfo);
}

} // namespace App
