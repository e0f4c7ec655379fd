// Bases for games that draw their levels from a large catalogue. They read its table of ranges from a
// resource, and keep for each difficulty which levels were chosen lately. Choosing is the game's work: it
// adds each choice to `prevChosen[diff]` and calls SaveState(true).
#pragma once

#include "util/collections/Deque.h"
#include "util/packing/MemoryStream.h"
#include "util/persistence/Model.h"
#include "util/text/DifficultyExtensions.h"

namespace Ostrevan::HalvexShared {

// The history, oldest first, as base64 bit fields: a count, then 16 bits a level.
//   prevChosenSize2AbValue < 0   one text a difficulty with a count of 24 bits, for the newest 200
//   otherwise                    buckets with a count of 12 bits, of which a save rewrites only the last
// Without a model nothing is loaded or saved.
class LevelHistory {
public:
    using History = DequeAndSet<std::uint16_t>;

    virtual ~LevelHistory() = default;
    virtual std::string GetRangesFilename() const = 0;

    int DiffCurve() const { return diffCurve; }
    History* GetLastChosenListForCurDiff();
    std::optional<std::uint16_t> GetPrevLevel() { return FromTheEnd(1); }
    std::optional<std::uint16_t> GetPrevPrevLevel() { return FromTheEnd(2); }
    std::string GetBucketKey(Difficulty difficulty, int i) const;
    std::string GetNumBucketsKey(Difficulty difficulty) const;
    void SaveState(bool enforceHaveSomething);
    void ResetProgressForDiff();

protected:
    struct Layout {
        const char* keyPrefix;
        int numPerPrevChosenBucket;
        int firstLength, lengthStep; // kept in memory, by prevChosenSize2AbValue
        bool resetsByStoredCount;
    };
    LevelHistory(Layout layout, const std::string& modelKey, int difficultyCurve, Difficulty difficulty,
                 bool doingNewWay, bool useModel, int prevChosenSize2AbValue);

    void LoadHistory(bool allSingleTexts, std::int64_t maxLength);
    // Inside a catch block.
    std::string RangesFailure(int allRangesCount) const;

    int diffCurve;
    Difficulty diff;
    bool doingNewWay;
    std::map<Difficulty, History> prevChosen;

private:
    std::optional<std::uint16_t> FromTheEnd(int steps);
    void LoadSingleText(Difficulty difficulty);
    void LoadBuckets(Difficulty difficulty, int keep);
    void SaveLastBucket(const History& history);

    Layout layout_;
    std::optional<Model> model_;
    int prevChosenSize2AbValue_;
    int prevChosenLoadedFromBucket_ = 0, prevChosenLastNumBuckets_ = 0;
};

// The ranges in blocks of 600, each decompressed when it is first needed. The resource: their count, the
// offset of each block's end, all in 16 bits, and the Brotli blocks.
class BlockLevelLoader : public LevelHistory {
public:
    struct Range {
        std::uint16_t pos = 0;
        float endDiff = 0;
    };
    static constexpr int numPerPrevChosenBucket = 100, numPerRangeBucket = 600;

    BlockLevelLoader(const std::string& modelKey, int difficultyCurve, Difficulty difficulty,
                     bool doingNewWay, bool useModel, int prevChosenSize2AbValue);

    int NumLevels() const { return allRanges_.Count(); }
    void SetNumLevels(int count) { allRanges_.SetCount(count); }
    bool LoadRangesNew();
    // After LoadRangesNew; only the first call counts.
    void LoadState(int currentUncycledLevelN, int cycleAmount);
    // A damaged block throws.
    Range GetRange(int index, int numShortsAtStart);

private:
    std::vector<Range> ReadBlock(int bucket, int numShortsAtStart) const;

    bool stateLoaded_ = false;
    Bytes rawRangesData_;
    std::vector<int> rangesBucketStartIndexes_;
    BucketedList<Range> allRanges_;
};

// The older form: all ranges in one Brotli stream, and the history loaded at once.
class WholeLevelLoader : public LevelHistory {
public:
    struct Range {
        std::uint16_t pos = 0;
        std::uint8_t nCandidates = 0;
        float endDiff = 0;
    };
    static constexpr int numPerPrevChosenBucket = 200;

    WholeLevelLoader(const std::string& modelKey, int difficultyCurve, Difficulty difficulty,
                     bool doingNewWay, bool useModel, int prevChosenSizeAbValue, int prevChosenSize2AbValue);

    int NumLevels() const { return CountOf(allRanges); }
    bool LoadRanges(bool usingHalfDeltasForEndDiff, bool usingDeltasForPos, int numShortsAtStart);
    void LoadState() { LoadHistory(prevChosenSizeAbValue_ > 3, INT_MAX); }

protected:
    std::vector<Range> allRanges;

private:
    int prevChosenSizeAbValue_;
};

// What a game derives from, with the type of its levels.
template <class T> class NewLevelLoader2 : public BlockLevelLoader {
public:
    using BlockLevelLoader::BlockLevelLoader;

protected:
    BucketedList<T> allLevels;
};

template <class T> class NewLevelLoader : public WholeLevelLoader {
public:
    using WholeLevelLoader::WholeLevelLoader;

protected:
    std::vector<T> allLevels;
};

} // namespace Ostrevan::HalvexShared
