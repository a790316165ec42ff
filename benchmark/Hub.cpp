#include "benchmark/Benchmark.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "engine/Scene.hpp"
#include "hub/DataManager.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/user/party.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

constexpr int StyleCount = 300, PanelCount = 9;

// A cast ten times as large as today's, each with a board of panels.
void MakeDesign()
{
    auto& master = MasterdataAccessor::Instance();
    std::vector<MstCharaRecord> charas;
    std::vector<MstPlayerStyleRecord> styles;
    std::vector<MstAbilityPanelSetRecord> panels;
    std::vector<MstAbilityPanelPointRecord> points;
    for (int style = 1; style <= StyleCount; ++style)
    {
        charas.push_back({.Id = style});
        styles.push_back({.Id = style, .CharaId = style, .InitRarityId = 1, .AbilityPanelSetId = style});
        for (int panel = 1; panel <= PanelCount; ++panel)
            panels.push_back({.Id = style, .PlayerRarityId = 1, .PanelId = panel, .MaxLv = 5, .PointId = 1});
    }
    for (int level = 1; level <= 5; ++level)
        points.push_back({.Id = 1, .Lv = level, .NeedPoint = 2 * level});
    Put(master, charas);
    Put(master, styles);
    Put(master, panels);
    Put(master, points);
    Put<MstAbilityPanelConditionRecord>(master, {{}}); // none
}

Ref<UserData> MakePlayer()
{
    const auto user = MakeRef<UserData>();
    for (int id = 1; id <= StyleCount; ++id)
    {
        user->Charas.push_back(MakeRef<CharaData>(CharaData{.CharaId = id, .Lv = 30}));
        user->PlayerStyles.push_back(MakeRef<PlayerStyleData>(PlayerStyleData{
            .StyleId = id, .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent, .InitRarityWhenAcquisition = 1}));
        for (int panel = 1; panel <= PanelCount; ++panel)
            user->AbilityPanels.push_back(MakeRef<AbilityPanelData>(
                AbilityPanelData{.StyleId = id, .RarityId = 1, .PanelId = panel, .UsedPoint = 2}));
    }
    int64_t member = 0;
    for (const MstPartyNoEnum party : GetNormalPartyNos())
        for (int position = 0; position <= int(MstPartyUnitPositionEnum::Sub2); ++position, ++member)
            user->PartyCharas.push_back(MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = int32_t(party),
                .PositionIdx = MstPartyUnitPositionEnum(position),
                .CharaId = member % StyleCount + 1,
                .StyleId = member % StyleCount + 1}));
    return user;
}

} // namespace

void Benchmark::MeasureHub()
{
    MakeDesign();
    auto* object = new SceneObject("Hub");
    object->Add<MasterdataManager>();
    auto* hub = object->Add<DataManager>();
    hub->SetDirectUserData(MakePlayer(), {});
    const auto update = MakeRef<UserData>();
    update->Charas = {MakeRef<CharaData>(CharaData{.CharaId = 1, .Lv = 31})};
    Report("an answer that changes the parties and the boards of 300 styles, against a frame's time",
        Seconds([&] { hub->CheckUpdateUserData(update); }) / FrameSeconds, 1 / 3.0);
    Scene::Clear();
}
