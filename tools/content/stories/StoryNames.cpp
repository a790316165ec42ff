/*
 * Turns the names a story is written with into row numbers of the record tables, and into texts
 * such as readings, voice phrases and ambiences. Most lookups take one path: the JSON list may
 * swap the name for another, and the result is compared with the English name in the column that
 * the kind points to. Bodies, faces and knots have searches of their own that start from the
 * person's number. Nothing is cached, so a lookup walks its table from the top, and 0 stands for
 * no row. The tables are held by reference and must outlive the object.
 */
#include "tools/content/stories/StoryNames.hpp"

#include "base/SafeFile.hpp"
#include "drama/file/DramaCommands.hpp"
#include "records/master/drama_stage.hpp"

#include <algorithm>

namespace Content
{

using namespace Shared;

namespace
{

struct Place
{
    // Record is the key in the tables, Field the column whose text has to match.
    std::string Record, Field;
};

// Where names of a kind stand.
const std::map<std::string, Place> Places = {{"person", {"MstCharaRecord", "DisplayName"}},
    {"place", {"MstDramaBackgroundRecord", "Name"}}, {"room", {"MstDramaBackgroundRecord", "Name"}},
    {"music", {"MstAudioBgmRecord", "DisplayName"}}, {"ambience", {"MstAudioAmbRecord", "CueName"}},
    {"sound", {"MstAudioSeRecord", "CueName"}}, {"effect", {"MstDramaEffectRecord", "Name"}},
    {"weather", {"MstDramaEnvironmentEffectRecord", "Name"}}, {"look", {"MstDramaPostProcessingRecord", "Name"}},
    {"camera", {"MstDramaCameraRecord", "Name"}}, {"still", {"MstDramaOverlayImageRecord", "Name"}},
    {"cutin", {"MstDramaCutInRecord", "Name"}}, {"prop", {"MstDramaPropsRecord", "Name"}},
    {"film", {"MstMovieFileRecord", "Name"}}, {"colour", {"MstDramaColorPalletteRecord", "Name"}},
    {"word", {"MstKeywordRecord", "Name"}}, {"flag", {"MstDramaFlagRecord", "Name"}},
    {"event", {"MstDramaEventRecord", "Name"}}, {"question", {"MstDestinyRecord", "Name"}},
    {"picture", {"MstDestinyImageRecord", "Name"}}, {"coat", {"MstPlayerStyleRecord", "DisplayName"}}};

// Names are English, whatever language is packed.
const std::string& NameIn(const TableFile::Cell& cell)
{
    // A cell whose source is an object holds a text per language, and the packed one may not be
    // English; other cells have just their own text.
    const Json* english = cell.Source && cell.Source->Is() == Json::Kind::Object ? cell.Source->Find("en") : nullptr;
    return english ? english->Text() : cell.Text;
}

} // namespace

StoryNames::StoryNames(const Tables& tables, const std::string& path)
    : _tables(tables),
      _list(Json::Parse(ReadWholeFile(path).value_or(""), path))
{
}

const TableFile* StoryNames::Table(const std::string& record) const
{
    const auto found = _tables.find(record);
    return found == _tables.end() ? nullptr : found->second.get();
}

const std::string& StoryNames::Listed(const std::string& kind, const std::string& name) const
{
    // The list is grouped by kind, then by name. Without an entry the caller's own string comes
    // back by reference, so it has to live as long as the result is used.
    const Json* names = _list.Find(kind);
    const Json* listed = names ? names->Find(name) : nullptr;
    return listed ? listed->Text() : name;
}

const TableFile::Row* StoryNames::RowOf(const std::string& kind, const std::string& name) const
{
    // Throws for a kind that isn't in Places, such as "face".
    const Place& place = Places.at(kind);
    const TableFile* table = Table(place.Record);
    if (!table)
        return nullptr;
    const std::string& wanted = Listed(kind, name);
    // Row number 0 is passed over because callers read 0 as not found. Of two rows with the same
    // name the first one wins.
    for (const TableFile::Row& row : table->Rows())
        if (row.Cells[0].Number != 0 && NameIn(*table->Find(row, place.Field)) == wanted)
            return &row;
    return nullptr;
}

int64_t StoryNames::Find(const std::string& kind, const std::string& name) const
{
    const TableFile::Row* row = RowOf(kind, name);
    return row ? row->Cells[0].Number : 0;
}

std::vector<std::string> StoryNames::All(const std::string& kind) const
{
    std::vector<std::string> names;
    if (const Json* listed = _list.Find(kind))
        for (const Json& name : listed->Items())
            names.push_back(name.Key());
    // Kinds without a table, such as "face", give the listed names alone. A row can appear twice,
    // under its listed name and its own.
    const auto place = Places.find(kind);
    if (const TableFile* table = place == Places.end() ? nullptr : Table(place->second.Record))
        for (const TableFile::Row& row : table->Rows())
            names.push_back(NameIn(*table->Find(row, place->second.Field)));
    return names;
}

std::string StoryNames::ShownNameOf(const std::string& person) const
{
    const TableFile::Row* row = RowOf("person", person);
    return row ? Table("MstCharaRecord")->Find(*row, "DisplayName")->Text : "";
}

int32_t StoryNames::WrittenLevelOf(const std::string& word) const
{
    const TableFile::Row* row = RowOf("word", word);
    return row ? App::GetAfterLevel(MstKeywordTypeEnum(Table("MstKeywordRecord")->Find(*row, "KeywordType")->Number))
               : 0;
}

bool StoryNames::IsKnown(const std::string& kind, const std::string& name) const
{
    const Json* wanted = _list.Find("wanted");
    const Json* names = wanted ? wanted->Find(kind) : nullptr;
    // Faces have no entry in Places, so Find would throw for them; the list alone decides, and it
    // must have a "face" group.
    if (kind == "face")
        return _list.Find("face")->Find(name) != nullptr;
    return (names && names->Find(name)) || Find(kind, name) != 0;
}

std::string StoryNames::HeardAt(const std::string& place) const
{
    const Json* heard = _list.Find("heard");
    // "Harbour, night" is looked up as "Harbour"; a name without a comma is taken whole.
    const Json* ambience = heard ? heard->Find(place.substr(0, place.find(','))) : nullptr; // at any hour
    return ambience ? ambience->Text() : "";
}

std::string StoryNames::WithReadings(std::string japanese) const
{
    const Json* words = _list.Find("reading");
    if (!words)
        return japanese;
    for (const Json& word : words->Items())
    {
        const size_t at = japanese.find(word.Key());
        // If a closing tag comes before the next opening one, the word already lies within a
        // reading and is left as it is. With no tags behind it both searches give npos, which
        // counts as none. Just the first occurrence is looked at, and longer words must be listed
        // before shorter ones they contain, since a tag inside would split them.
        const bool hasOne = japanese.find("</r>", at) < japanese.find("<r=", at);
        if (at != japanese.npos && !hasOne)
            japanese.replace(at, word.Key().size(), "<r=" + word.Text() + ">" + word.Key() + "</r>");
    }
    return japanese;
}

std::string StoryNames::CueOfFace(const std::string& face) const
{
    const Json* cue = _list.Find("phrase")->Find(face);
    return cue ? cue->Text() : "";
}

int64_t StoryNames::FindBody(const std::string& person, bool isWhole, const std::string& pose) const
{
    const int64_t charaId = Find("person", person);
    const Json* coats = _list.Find("coat"); // of those who don't wear their own
    const Json* coat = coats ? coats->Find(person) : nullptr;
    // Person 12 with the pose "unlit" gives "12_unlit_KneeUp" when whole, and "12_Up" for the head
    // without a pose. With a coat entry the coat's number takes the place of the person's.
    const std::string path = std::to_string(coat ? Find("coat", coat->Text()) : charaId)
        + (pose.empty() ? "" : "_" + pose) + (isWhole ? "_KneeUp" : "_Up");
    if (const TableFile* bodies = Table("MstDramaCharaBodyRecord"))
        for (const TableFile::Row& row : bodies->Rows())
            if (bodies->Find(row, "FullImagePath")->Text == path)
                return row.Cells[0].Number;
    return 0;
}

int64_t StoryNames::FindFace(const std::string& person, const std::string& face) const
{
    const auto type = Parse<MstDramaCharaFaceTypeEnum>(Listed("face", face));
    // Coat entries are looked up by the name passed in. Where the list has another name for the
    // person, that one goes in, so an entry under the story's name isn't used.
    const int64_t body = FindBody(Listed("person", person), true); // coats share the faces
    if (const TableFile* faces = type ? Table("MstDramaCharaFaceRecord") : nullptr)
        for (const TableFile::Row& row : faces->Rows())
            if (faces->Find(row, "DefaultBodyId")->Number == body
                && faces->Find(row, "FaceType")->Number == int64_t(*type))
                return row.Cells[0].Number;
    return 0;
}

// Somebody's first row is called like them, and the second one, which ties twice as tight, has a 1 behind it.
int64_t StoryNames::FindKnot(const std::string& person, bool isClose) const
{
    // Person 12 has the rows 12 and 121. The number is returned only if the table really has that
    // row.
    const int64_t id = Find("person", person), wanted = isClose ? id * 10 + 1 : id;
    if (const TableFile* table = Table("MstDramaBondTargetRecord"))
        for (const TableFile::Row& row : table->Rows())
            if (row.Cells[0].Number == wanted)
                return wanted;
    return 0;
}

std::vector<std::string> SplitWords(std::string_view text, char mark)
{
    std::vector<std::string> words;
    // The end itself still counts as a beginning, so an empty text gives one empty word and a mark
    // at the end gives an empty last one. Callers can rely on a first word.
    for (size_t begin = 0; begin <= text.size();)
    {
        const size_t end = std::min(text.find(mark, begin), text.size());
        const std::string_view word = text.substr(begin, end - begin);
        words.emplace_back(word.substr(std::min(word.find_first_not_of(' '), word.size())));
        begin = end + 1;
    }
    return words;
}

} // namespace Content
