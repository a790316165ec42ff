#include "benchmark/Benchmark.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "engine/Scene.hpp"
#include "hub/DataManager.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/user/party.hpp"
#include "storage/MasterdataManager.hpp"

using namespace App;

namespace
{

constexpr int StyleCount = 300, PanelCount = 9;

void Put(const RecordInfo& record, const std::string& rows)
{
    MasterdataAccessor::Instance().Set(MasterRows::FromJson(record, "[" + rows + "]"));
}

// A cast ten times as large as today's, each with a board of panels.
void MakeDesign()
{
    std::string styles, charas, panels, points;
    const auto add = [](std::string& rows, const std::string& row) { rows += (rows.empty() ? "" : ", ") + row; };
    const auto field = [](const char* name, int64_t value)
    { return "\"" + std::string(name) + "\": " + std::to_string(value); };
    for (int style = 1; style <= StyleCount; ++style)
    {
        add(charas, "{" + field("Id", style) + "}");
        add(styles,
            "{" + field("Id", style) + ", " + field("CharaId", style) + ", " + field("InitRarityId", 1) + ", "
                + field("AbilityPanelSetId", style) + "}");
        for (int panel = 1; panel <= PanelCount; ++panel)
            add(panels,
                "{" + field("Id", style) + ", " + field("PlayerRarityId", 1) + ", " + field("PanelId", panel) + ", "
                    + field("MaxLv", 5) + ", " + field("PointId", 1) + "}");
    }
    for (int level = 1; level <= 5; ++level)
        add(points, "{" + field("Id", 1) + ", " + field("Lv", level) + ", " + field("NeedPoint", 2 * level) + "}");
    Put(RecordOf<MstCharaRecord>::Info, charas);
    Put(RecordOf<MstPlayerStyleRecord>::Info, styles);
    Put(RecordOf<MstAbilityPanelSetRecord>::Info, panels);
    Put(RecordOf<MstAbilityPanelPointRecord>::Info, points);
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
