#pragma once
#include "assets/LoadState.hpp"
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"

#include <map>

namespace App
{

// How far somebody's picture is moved so that it looks right beside others:
// content/templates/living/DisplayOffsetList.json
class DisplayOffsetList final : public QelComponent
{
public:
    struct OffsetData
    {
        std::string Name; // "C_11010" for a person, "S_1101000" for a coat
        Vector3 Pos;

        void Bind(SceneFields& fields) { fields.Bind(NAMED(Name, Pos)); }
    };

    class Table
    {
    public:
        void Add(const OffsetData& data); // in the place of one of that name
        OffsetData Get(const std::string& targetName) const; // one without a name and an offset for all others
        OffsetData GetByCharaId(int64_t charaId) const { return Get("C_" + std::to_string(charaId)); }
        OffsetData GetByStyleId(int64_t styleId) const { return Get("S_" + std::to_string(styleId)); }

    private:
        std::map<std::string, OffsetData> _offsets;
    };

    Table CreateTable() const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_datas)); }

    std::vector<OffsetData> _datas;
};

// Fetches them once for a screen, which keeps the table.
//   co_yield _offsets.Load();
//   _root->SetLocalPosition(_offsets.GetTable().GetByStyleId(styleId).Pos);
class DisplayOffsetLoader final : public Tracked
{
public:
    ~DisplayOffsetLoader() { Unload(); }

    Routine Load();
    void Unload(); // the table stays
    const DisplayOffsetList::Table& GetTable() const { return _table; }

private:
    void Take(const Ref<LoadState<Template>>& load);

    Ref<LoadState<Template>> _loadState;
    DisplayOffsetList::Table _table;
};

} // namespace App
