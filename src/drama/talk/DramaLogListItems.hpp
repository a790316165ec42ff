// The rows of a story's log.
#pragma once
#include "core/QelComponent.hpp"
#include "drama/player/DramaLogger.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUIRubyText.hpp"
#include "ui/text/FontTagResolver.hpp"

namespace App
{

// A line, as it would stand in the script. Its voice can be heard again.
class DramaLogListItemTalk final : public QelComponent
{
public:
    void SetData(const DramaLogger::TalkLog& log);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_name, _message, _voiceButton)); }
    void WhenCreated() override;
    void OnTapVoice();

    Handle<Label> _name;
    Handle<QelUIRubyText> _message;
    Handle<AppButton> _voiceButton;
    FontTagResolver _fontTagResolver;
    std::string _voiceCueName;
};

// What the player answered.
class DramaLogListItemChoice final : public QelComponent
{
public:
    void SetData(const DramaLogger::ChoiceLog& log);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_message)); }

    Handle<Label> _message;
};

// A word, and the way to what it means.
class DramaLogListItemKeyword : public QelComponent
{
public:
    using OnInfo = Callback<void(int64_t keywordId, int32_t level)>;

protected:
    void SetKeyword(int64_t keywordId, int32_t level, const OnInfo& onInfo);
    void SetMessage(bool isVarnel);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapInfo() { _onInfo(_keywordId, _level); }

    Handle<Label> _keyword, _message;
    Handle<AppButton> _infoButton;
    Text _gained, _read; // what is said of it; in the book nothing is gained
    int64_t _keywordId = 0;
    int32_t _level = 0;
    OnInfo _onInfo;
};

class DramaLogListItemKeywordCollect final : public DramaLogListItemKeyword
{
public:
    void SetData(const DramaLogger::KeywordCollectLog& log, const OnInfo& onInfo);
};

class DramaLogListItemKeywordUpgrade final : public DramaLogListItemKeyword
{
public:
    void SetData(const DramaLogger::KeywordUpgradeLog& log, const OnInfo& onInfo);
};

class DramaLogListItemKeywordChoice final : public DramaLogListItemKeyword
{
public:
    void SetData(const DramaLogger::KeywordChoiceLog& log, const OnInfo& onInfo);
};

} // namespace App
