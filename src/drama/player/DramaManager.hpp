#pragma once
#include "core/SingletonComponent.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/file/DramaSceneData.hpp"
#include "engine/camera/Camera.hpp"
#include "hub/drama/DramaSetting.hpp"

#include <map>
#include <set>

namespace App
{

// The one way to play a story, for every screen:
//
//   const auto result = co_await DramaManager::Instance()->PlayToEnd(setting, {.Screen = _root});
//
// Hub<DramaSettings>() makes the setting. In between it holds what the story has changed so far; the commands' handlers
// ask and tell it here.
class DramaManager final : public SingletonComponent<DramaManager>
{
public:
    using Setting = DramaSetting;
    using Result = DramaResult;
    using KeywordResultData = DramaResult::KeywordResultData;
    using AnalysisInfo = DramaResult::AnalysisInfo;

    // Loads the story behind the loading screen. Afterwards `returnActiveSceneName` becomes the active scene again, if
    // it isn't empty. Simple talks stand before what the camera sees; without one, before the screen as it is now.
    Routine StartDrama(Ref<Setting> setting, std::string returnActiveSceneName = {}, Handle<Camera> captureCamera = {});
    Routine PlayDrama();
    bool IsDramaFinished() const;
    Ref<Result> GetResult(); // stays until the next start
    Routine UnloadDrama();

    // What a story is told over.
    struct Place
    {
        Handle<SceneObject> Screen; // hidden once it is photographed, and shown again behind the cover
        Callback<void(bool isShown)> ShowScreen; // for whoever has more to hide
        Handle<Camera> CaptureCamera;
        std::string ReturnActiveSceneName; // empty: the scene that is active now
        NowLoading::InfoType InfoType = NowLoading::InfoType::Default; // of the cover that stands afterwards

        void Show(bool isShown) const;
    };
    // All of that, for a setting that may be none. It ends behind the loading screen; none came of a story that failed.
    Reply<Ref<Result>> PlayToEnd(Ref<Setting> setting, Place place);
    Reply<Ref<Result>> PlayToEnd(Ref<Setting> setting) { return PlayToEnd(std::move(setting), Place()); }
    void DestroyRequestForce() { _request.reset(); } // the player has gone by itself

    // Reads a story without playing it. `onLoaded` gets none when its file can't be read, and isn't called for an
    // unknown id.
    static Routine LoadDramaSceneData(int64_t dramaSceneId, Callback<void(Ref<DramaSceneData>)> onLoaded);

    // ---- what the story knows and changes

    int64_t GetDramaId() const { return _request ? _request->Given->DramaId : 0; }
    int64_t GetWorldLayerId() const { return _request ? _request->Given->WorldLayerId : 0; }
    std::string GetHeroName() const { return _request ? _request->Given->HeroName : ""; }
    void SetHeroName(const std::string& name);
    bool HasPartyChara(int64_t charaId) const;
    const List<int64_t>& GetNotSelectedCharaIds() const { return _notSelectedWorldLayerNpcCharaIds; }
    bool IsPlayingAnother() const { return _request && _request->Given->IsPlayingAnother; }
    bool IsByNight() const { return _request && _request->Given->IsByNight; }
    bool IsClearedAnother() const { return _request && _request->Given->IsClearedAnother; }
    bool IsRecollection() const { return _request && _request->Given->IsRecollection; }

    void SetDramaFlag(int64_t id) { _dramaFlags.insert(id); }
    void ForgetDramaFlag(int64_t id) { _dramaFlags.erase(id); } // until the story ends: the player keeps it
    bool HasDramaFlag(int64_t id) const { return _dramaFlags.contains(id); }
    void SetDramaEvent(int64_t id) { _dramaEvents.insert(id); }
    bool HasDramaEvent(int64_t id) const { return _dramaEvents.contains(id); }
    void AddBondPointTarget(int64_t bondId) { _dramaBondPointTargets.push_back(bondId); }
    int64_t GetBondPoint(int64_t charaId) const;

    List<Ref<KeywordData>> GetCurrentKeywords() const;
    bool HasKeyword(int64_t keywordId, int32_t keywordLv) const; // at exactly that level
    int32_t GetKeywordLevel(int64_t keywordId) const; // 0: unknown
    void AddKeywordResult(const KeywordResultData& result);
    static std::string GetKeywordWord(int64_t keywordId, int32_t level, bool ruby);

    void SetChoiceDestinyRoute(int64_t destinyId, MstDestinyRouteTypeFlags routeType);
    MstDestinyRouteTypeFlags GetDestinyResultRoute(int64_t destinyId) const;
    bool IsKingSign(int64_t kingSignId, int64_t styleId) const;

    bool ContainsReadId(int32_t readId) const;
    void AddChoiceItemReadId(int32_t readId);
    void AddStillId(int64_t stillId);

    AnalysisInfo& GetAnalysisInfo() { return _analysisInfo; }

private:
    enum class RequestState
    {
        Start, // loaded, not yet playing
        Started,
        Error,
        Unload
    };
    struct DramaRequest
    {
        RequestState State = RequestState::Start;
        Ref<Setting> Given;
    };

    void Seed(const Setting& setting);
    void CreateResult();
    bool IsStarted() const { return _request && _request->State != RequestState::Start; }

    std::unique_ptr<DramaRequest> _request;
    Ref<Result> _result;

    std::set<int64_t> _dramaFlags, _dramaEvents;
    List<int64_t> _dramaBondPointTargets; // as often as each was named
    std::map<int64_t, int64_t> _charaCurrentBondPoints; // when it began
    std::vector<Ref<KingSignData>> _kingSignDatas;
    List<int64_t> _notSelectedWorldLayerNpcCharaIds;
    List<KeywordResultData> _dramaKeywordResults;
    std::map<int64_t, Ref<KeywordData>> _dramaCurrentKeywords;
    std::map<int64_t, MstDestinyRouteTypeFlags> _destinyResults;
    MstDestinyRouteTypeFlags _choiceDestinyRouteType{};
    List<int32_t> _choiceItemReadIds;
    List<int64_t> _dramaStills;
    AnalysisInfo _analysisInfo;
};

} // namespace App
