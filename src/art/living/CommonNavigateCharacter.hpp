#pragma once
#include "art/living/SpineCharaAnimation.hpp"
#include "art/living/SpineManager.hpp"
#include "audio/IAudioStatus.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/home.hpp"

namespace App
{

// Who stands beside a workshop or a shop and comments on what the player does there: who it is and what they say stands
// in MstNavigator and MstNavigatorTalk. content/templates/crew/NavigateCharacter.json
//   _navigator->Initialize(MstNavigatorTypeEnum::Shop, SpineManager::Type::Normal);
//   _navigator->PlayMessageAnimation("Default", MstNavigatorTalkTypeEnum::ShopTop1, false);
class CommonNavigateCharacter final : public QelComponent
{
public:
    // How they change places, with what they say: also the names of the clips.
    enum class CharaAnimationState
    {
        Default,
        Pos01Loop,
        Pos01Out,
        Pos01ToPos02Upgrade,
        Pos01ToPos02LimitBreak,
        Pos01ToPos02Dismantle,
        Pos01ToPos02MagicStoneGenerate,
        Pos01ToPos02MagicStoneRecycle,
        Pos01ToPos02EquipMagicStone,
        Pos01ToPos02,
        Pos02In,
        Pos02Loop,
        Pos02Out,
        Pos02To01,
        Pos02To01TransDismantle,
        Pos02LimitBreak
    };

    int64_t CharaId = 11082;

    void Initialize(MstNavigatorTypeEnum type, SpineManager::Type spine);
    void Initialize(const Ref<const MstNavigatorRecord>& navigator, SpineManager::Type spine); // none: nobody
    bool IsReady() const; // also when nobody came

    // ---- the balloon

    void DispMessage(bool isDisp); // whether there is one at all
    bool IsDispMessage() const { return _isDispMessage; }
    Ref<IAudioStatus> SetMessage(MstNavigatorTalkTypeEnum type); // says it at once; the voice, if there is one
    // In a balloon that opens anew; with `isAutoClose` it closes when all is said. Invalid says nothing.
    void PlayMessageAnimation(const std::string& stateName, MstNavigatorTalkTypeEnum type, bool isAutoClose);
    bool IsPlayingMessageAnimation(const std::string& stateName) const;
    bool IsMessageOpen() const;
    void SetMessageEmpty();

    // ---- where they stand

    void PlayAnimation(const std::string& stateName);
    Routine WaitForPlayAnimation(std::string stateName);
    Routine WaitForPlayAnimation(CharaAnimationState state);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override { _message.Update(); }

    void LoadBody();
    void OnBodyLoaded(SpineManager::Load load);
    void PlayFace(const MstNavigatorTalkRecord& talk);
    Routine Say(std::string stateName, MstNavigatorTalkTypeEnum type, bool isAutoClose);
    Routine OpenMessage();
    Routine GoAndSay(MstNavigatorTalkTypeEnum type);

    Handle<SceneObject> _nullSpineChara, _nullMessage;
    Handle<ClipPlayer> _charaAnimation;
    Handle<ClipPlayer> _messageAnimation; // "Default", "Loop" and "Out"
    Handle<Label> _speakerText, _messageText;

    SpineManager::Type _spineType = SpineManager::Type::Normal;
    Ref<const MstNavigatorRecord> _currentNavigatorRecord;
    Handle<SpineCharaAnimation> _spineCharaAnimation;
    Handle<SceneObject> _spineObj;
    SpineManager::LoadInfo _loadInfo;
    int64_t _preBodyAnimationId = 0;
    bool _isInit = false; // the body is there, or there is none
    bool _isDispMessage = true, _callDispMessage = false, _awaken = false, _needLoad = false;
    Coroutine _message; // what is being said
};

} // namespace App

ENUM_MEMBERS(App::CommonNavigateCharacter::CharaAnimationState, {"Default", 0}, {"Pos01Loop", 1}, {"Pos01Out", 2},
    {"Pos01ToPos02Upgrade", 3}, {"Pos01ToPos02LimitBreak", 4}, {"Pos01ToPos02Dismantle", 5},
    {"Pos01ToPos02MagicStoneGenerate", 6}, {"Pos01ToPos02MagicStoneRecycle", 7}, {"Pos01ToPos02EquipMagicStone", 8},
    {"Pos01ToPos02", 9}, {"Pos02In", 10}, {"Pos02Loop", 11}, {"Pos02Out", 12}, {"Pos02To01", 13},
    {"Pos02To01TransDismantle", 14}, {"Pos02LimitBreak", 15});
