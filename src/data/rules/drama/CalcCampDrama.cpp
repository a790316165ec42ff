/*
 * Seats the characters at the camp, then lists for each position the unread stories that can be
 * played there. Calc turns away incomplete input and hands the rest to a Camp. Its Run has to seat
 * everybody before it looks for scenes, because IsPlayedAt reads from _charaIds who sits where.
 */
#include "data/rules/drama/CalcCampDrama.hpp"

#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace Shared::CalcCampDrama
{

namespace
{

using Position = MstCampFieldPositionEnum;

class Camp
{
public:
    Camp(const MasterdataAccessor& master, const Setting& setting) : _master(master), _setting(setting) {}

    Result Run()
    {
        for (const auto& one : _setting.CampCharas)
            Place(one->StyleId, GetCampFieldPosition(one->Position));
        // Only a Hero place that is still empty gets the default style, so this has to follow the
        // loop.
        if (_charaIds.find(Position::Hero) == _charaIds.end())
            Place(GetDefaultHeroStyle(_master), Position::Hero);
        // A position without stories gets an entry too, with an empty list.
        for (const EnumMember& position : ValuesOf<Position>())
            if (Position(position.Value) != Position::Invalid)
                _result.PosToDramaScenes[Position(position.Value)] = ScenesAt(Position(position.Value));
        // Moves the result out, so a Camp is good for one Run.
        return std::move(_result);
    }

private:
    // A style without a known character leaves the place as it was; a later character at the same
    // position replaces the earlier one.
    void Place(int64_t styleId, Position position)
    {
        const auto chara = GetCharaId(_master.Get<MstPlayerStyleRecord>().Get(styleId), _master);
        if (!chara)
            return;
        if (chara->CharaType == MstCharaTypeEnum::Hero)
            position = Position::Hero; // wherever the hero fights
        _result.PosToStyleIds[position] = styleId;
        _charaIds[position] = chara->Id;
    }

    List<Ref<CampDramaSceneData>> ScenesAt(Position position) const
    {
        auto scenes = List<Ref<CampDramaSceneData>>::Empty();
        for (const auto& owned : _setting.DramaScenes)
        {
            if (!IsUnread(owned))
                continue;
            const auto scene = _master.Get<MstDramaSceneRecord>().Get(owned->DramaSceneId);
            if (scene && IsToldAt(_setting.WorldLayerId, GetWorldLayerId(scene, _master), _master)
                && IsEnableReplay(GetSceneTypeParamRecord(scene, _master)) && IsPlayedAt(*scene, position))
                scenes.push_back(MakeRef<CampDramaSceneData>(CampDramaSceneData{scene->Id, scene->DisplayOrder}));
        }
        std::stable_sort(scenes.begin(), scenes.end(), [](const auto& a, const auto& b)
            { return std::pair(a->DisplayOrder, a->DramaSceneId) < std::pair(b->DisplayOrder, b->DramaSceneId); });
        return scenes;
    }

    // Stories of type Varnel and those that depend on the layer's bond belong to the Hero
    // position, whoever sits there. Any other story needs the character at this position to be
    // among those its conditions name.
    bool IsPlayedAt(const MstDramaSceneRecord& scene, Position position) const
    {
        if (scene.SceneType == MstDramaSceneTypeEnum::Varnel || IsExistConditionWorldLayerBondAll(&scene, _master))
            return position == Position::Hero;
        const auto chara = _charaIds.find(position);
        const auto charaIds = GetConditionCharaIds(&scene, _master);
        return chara != _charaIds.end() && std::find(charaIds.begin(), charaIds.end(), chara->second) != charaIds.end();
    }

    // Both are references, so master data and setting have to outlive the Camp.
    const MasterdataAccessor& _master;
    const Setting& _setting;
    std::map<Position, int64_t> _charaIds;
    Result _result;
};

} // namespace

bool IsToldAt(int64_t campLayerId, int64_t storyLayerId, const MasterdataAccessor& master)
{
    return storyLayerId == campLayerId || IsTutorial(master.Get<MstWorldLayerRecord>(), storyLayerId);
}

Result Calc(const MasterdataAccessor& master, const Setting& setting)
{
    if (setting.WorldLayerId <= 0 || setting.CampCharas.IsAbsent() || setting.DramaScenes.IsAbsent())
        return {};
    return Camp(master, setting).Run();
}

} // namespace Shared::CalcCampDrama
