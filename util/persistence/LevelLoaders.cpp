/*
 * Reads a catalogue's table of level ranges, and loads and saves the levels lately chosen from it.
 * LoadHistory fills `prevChosen` from the model, as one text or as buckets by the sign of
 * prevChosenSize2AbValue; SaveState writes back the end of the current difficulty's history. In
 * the bucket form prevChosenLoadedFromBucket_ and prevChosenLastNumBuckets_ tie the history in
 * memory to the stored buckets, so load, save and reset must keep them in step. The block loader
 * decodes ranges on demand and needs LoadRangesNew before LoadState; the whole loader reads its
 * history in its constructor.
 */
#include "util/persistence/LevelLoaders.h"

#include "util/checks/PrefixedLog.h"
#include "util/packing/Base64.h"
#include "util/persistence/Files.h"

namespace Ostrevan::HalvexShared {

using BinaryReaderExtensions::ReadFloatUsingTwoBytes;
using Shared::Log;

namespace {
using History = LevelHistory::History;

// Base64 holds six bits a character, so the counts take four characters and two, and a pair of
// levels takes six with four bits to spare.
constexpr int SINGLE_COUNT_BITS = 24, BUCKET_COUNT_BITS = 12, LEVEL_BITS = 16;
// The 200 works both ways: a save trims to the newest 200, and a load ignores a text that claims
// more.
constexpr int MAX_SINGLE_COUNT = 200, LEAST_LENGTH = 100;
// No real history comes near it; a damaged count must neither overflow nor keep a reset busy for minutes.
constexpr int MAX_BUCKETS = 20000;

// 601 ranges in blocks of 600 need 2 blocks, and 0 need none.
constexpr int DivideUp(int count, int by) { return (count + by - 1) / by; }

// The count written is that of the levels from `start` on, not of the whole history.
std::string Packed(const History& history, int start, int countBits) {
    Base64Writer writer;
    writer.Add(history.Count() - start, countBits);
    for (int i = start; i < history.Count(); ++i) writer.Add(history[i], LEVEL_BITS);
    return writer.OutputToString();
}

void ReadLevels(Base64Reader& reader, int count, History& history) {
    for (int i = 0; i < count; ++i) history.Add(reader.ReadUShort(LEVEL_BITS));
}
} // namespace

LevelHistory::LevelHistory(Layout layout, const std::string& modelKey, int difficultyCurve,
                           Difficulty difficulty, bool doingNewWay, bool useModel, int prevChosenSize2AbValue)
    : diffCurve(difficultyCurve),
      diff(difficulty),
      doingNewWay(doingNewWay),
      layout_(layout),
      prevChosenSize2AbValue_(prevChosenSize2AbValue) {
    Scoped<PrefixedLogWithTimer> log("NewLevelLoader");
    // Without useModel, model_ stays empty: loads and saves return at once, and a reset clears
    // only the memory.
    if (Enforce::True(useModel)) model_.emplace(modelKey);
}

// Null while the current difficulty has no entry. The pointer is into the map, so it must not be
// kept past ResetProgressForDiff, which erases the entry.
History* LevelHistory::GetLastChosenListForCurDiff() {
    const auto found = prevChosen.find(diff);
    return found == prevChosen.end() ? nullptr : &found->second;
}

// Counts from 1 for the newest: of three levels, 2 gives the one at index 1. A shorter history
// gives nothing.
std::optional<std::uint16_t> LevelHistory::FromTheEnd(int steps) {
    const History* history = GetLastChosenListForCurDiff();
    if (!history || history->Count() < steps) return std::nullopt;
    return (*history)[history->Count() - steps];
}

// For instance pc2_bucket_Hard_0. The prefix keeps the two loaders' buckets apart, whereas a
// single text is named by its difficulty alone.
std::string LevelHistory::GetBucketKey(Difficulty difficulty, int i) const {
    return Format("{0}_bucket_{1}_{2}", layout_.keyPrefix, PlainText(difficulty), i);
}
std::string LevelHistory::GetNumBucketsKey(Difficulty difficulty) const {
    return Format("{0}_numBuckets_{1}", layout_.keyPrefix, PlainText(difficulty));
}

// Only the current difficulty gets a longer history, and only for variants 0 to 4: with a first
// length of 500 and a step of 100, variant 3 asks for 800. The rest ask for 100. `maxLength` caps
// either, but has no say over single texts.
void LevelHistory::LoadHistory(bool allSingleTexts, std::int64_t maxLength) {
    if (!model_) return;
    const int variant = prevChosenSize2AbValue_;
    for (Difficulty each : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard, Difficulty::ExtraHard}) {
        // Each difficulty is read on its own, so a damaged entry does not cost the others their
        // history.
        const bool read = Shared::LogFailure([&] {
            if (variant >= 0) {
                const int length = each == diff && variant < 5
                                       ? layout_.firstLength + variant * layout_.lengthStep
                                       : LEAST_LENGTH;
                // The minimum is taken in 64 bits and cannot exceed `length`, so it fits an int
                // again.
                LoadBuckets(each, int(std::min<std::int64_t>(length, maxLength)));
            } else if (allSingleTexts || each == diff) {
                LoadSingleText(each);
            }
        });
        // The history enters the map before it is filled, so a throw may have left half of one.
        if (!read) prevChosen.erase(each);
    }
}

void LevelHistory::LoadSingleText(Difficulty difficulty) {
    const std::string text = model_->GetString(PlainText(difficulty));
    if (text.empty()) return;
    Base64Reader reader(text);
    History& history = prevChosen[difficulty] = History();
    // Too high a count leaves an empty history, whereas an empty text above leaves no entry.
    if (const int count = reader.ReadInt(SINGLE_COUNT_BITS); count <= MAX_SINGLE_COUNT)
        ReadLevels(reader, count, history);
}

// With 9 buckets of 100 and a `keep` of 500, `first` is 9 - 5 - 1 = 3, and buckets 3 to 8 give 501
// to 600 levels. `keep` decides which buckets are read, but each of those is read whole.
void LevelHistory::LoadBuckets(Difficulty difficulty, int keep) {
    const int perBucket = layout_.numPerPrevChosenBucket;
    const int numBuckets = model_->GetInt(GetNumBucketsKey(difficulty));
    // Saves write only the current difficulty, so only its bucket numbers are remembered.
    if (difficulty == diff) prevChosenLastNumBuckets_ = numBuckets;
    // Within the limit the product below stays well inside an int: 20000 buckets of 200 are 4
    // million levels.
    if (numBuckets < 0 || numBuckets > MAX_BUCKETS)
        throw LibraryError(ErrorKind::InvalidData, "Invalid number of history buckets.");

    // One more than `keep` fills, as the last one may be nearly empty.
    const int first = std::max(0, numBuckets - DivideUp(keep, perBucket) - 1);
    History& history = prevChosen[difficulty] = History(std::min(keep, numBuckets * perBucket));
    for (int i = first; i < numBuckets; ++i) {
        Base64Reader reader(model_->GetString(GetBucketKey(difficulty, i)));
        ReadLevels(reader, reader.ReadInt(BUCKET_COUNT_BITS), history);
    }
    // Index 0 of the history is now the first level of this bucket; SaveLastBucket counts from
    // there to find where the last one begins.
    if (difficulty == diff) prevChosenLoadedFromBucket_ = first;
}

void LevelHistory::SaveState(bool enforceHaveSomething) {
    if (!model_) return;
    const History* history = GetLastChosenListForCurDiff();
    if (enforceHaveSomething) Enforce::True(history != nullptr);
    if (prevChosenSize2AbValue_ < 0) {
        // 250 levels are written from index 50. With no history a count of zero is written, which
        // is how a reset clears this form.
        const int start = history ? std::max(0, history->Count() - MAX_SINGLE_COUNT) : 0;
        return model_->SetString(PlainText(diff),
                                 Packed(history ? *history : History(), start, SINGLE_COUNT_BITS));
    }
    // Only the single text can record an empty history; for buckets ResetProgressForDiff removes
    // the entries itself.
    Enforce::True(enforceHaveSomething);
    if (Enforce::NotNull(history)) SaveLastBucket(*history);
}

// Must follow each choice, since only the last bucket is written. Loaded from bucket 3, 600 levels
// make 9 buckets and rewrite bucket 8 from index 500; one more choice makes 10 and opens bucket 9
// at index 600.
void LevelHistory::SaveLastBucket(const History& history) {
    const Caller caller("SaveState");
    const int perBucket = layout_.numPerPrevChosenBucket;
    const int numBuckets = prevChosenLoadedFromBucket_ + DivideUp(history.Count(), perBucket);
    // One save may keep the number of buckets or raise it by one. The sum is in 64 bits because
    // LoadBuckets remembers the stored count before it checks it.
    Enforce::InRange(numBuckets, prevChosenLastNumBuckets_, prevChosenLastNumBuckets_ + std::int64_t(2), {},
                     caller);
    Enforce::GreaterThan(numBuckets, 0, {}, caller);
    const int last = numBuckets - 1, start = (last - prevChosenLoadedFromBucket_) * perBucket;
    if (!Enforce::GreaterThanOrEqual(start, 0, {}, caller)) return; // an empty history has no last bucket

    // The bucket is written before the count that makes a load look for it.
    model_->SetString(GetBucketKey(diff, last), Packed(history, start, BUCKET_COUNT_BITS));
    // The count changes only when a bucket is added, so other saves write a single entry.
    if (std::exchange(prevChosenLastNumBuckets_, numBuckets) != numBuckets)
        model_->SetInt(GetNumBucketsKey(diff), numBuckets);
}

void LevelHistory::ResetProgressForDiff() {
    prevChosen.erase(diff);
    if (!model_) return;
    if (prevChosenSize2AbValue_ < 0) return SaveState(false);
    // The stored count also serves a block loader that is reset before LoadState; the whole loader
    // has already read its own in the constructor.
    const int numBuckets =
        layout_.resetsByStoredCount ? model_->GetInt(GetNumBucketsKey(diff)) : prevChosenLastNumBuckets_;
    // A negative count removes no bucket, but its own entry still goes.
    for (int i = 0; i < std::min(numBuckets, MAX_BUCKETS); ++i) model_->Remove(GetBucketKey(diff, i));
    model_->Remove(GetNumBucketsKey(diff));
    // With both at zero the next choice opens bucket 0.
    prevChosenLoadedFromBucket_ = prevChosenLastNumBuckets_ = 0;
}

std::string LevelHistory::RangesFailure(int allRangesCount) const {
    return Format("Error loading ranges from filename: {0} - msg:{1} (allRangesCount:{2})",
                  GetRangesFilename(), Shared::TextOf(std::current_exception()), allRangesCount);
}

BlockLevelLoader::BlockLevelLoader(const std::string& modelKey, int difficultyCurve, Difficulty difficulty,
                                   bool doingNewWay, bool useModel, int prevChosenSize2AbValue)
    : LevelHistory({"pc2", numPerPrevChosenBucket, 500, 100, true}, modelKey, difficultyCurve, difficulty,
                   doingNewWay, useModel, prevChosenSize2AbValue) {}

void BlockLevelLoader::LoadState(int currentUncycledLevelN, int cycleAmount) {
    // Loading again would replace the choices made since then with the stored ones.
    if (std::exchange(stateLoaded_, true)) return;
    // Level 950 with a cycle of 100 in a catalogue of 1000 reaches 50 past the end and allows 150
    // levels; short of the end the cap is 100. Two large ints could overflow in the sum, hence the
    // 64 bits.
    const std::int64_t beyondCatalogue = std::int64_t(currentUncycledLevelN) + cycleAmount - NumLevels();
    LoadHistory(true, std::max<std::int64_t>(beyondCatalogue, 0) + LEAST_LENGTH);
}

bool BlockLevelLoader::LoadRangesNew() {
    Scoped<PrefixedLogWithTimer> log("NewLevelLoader2.LoadRangesNew() #RANGE");
    try {
        rawRangesData_ = resources->Require(GetRangesFilename());
        BinaryReader reader(rawRangesData_);
        // 1300 ranges make 3 blocks, the last with 100.
        const int count = reader.ReadUInt16(), numBuckets = DivideUp(count, numPerRangeBucket);
        allRanges_ = {numBuckets, numPerRangeBucket, count};
        // The first block starts right after the header, at byte 8 for 3 blocks. Each end read
        // below is also the start of the next block, so the list has one entry more than there are
        // blocks.
        rangesBucketStartIndexes_ = {2 + 2 * numBuckets};
        for (int i = 0; i < numBuckets; ++i) rangesBucketStartIndexes_.push_back(reader.ReadUInt16());
        return true;
    } catch (...) {
        log.Error(RangesFailure(NumLevels()));
        Log::Exception();
        return false;
    }
}

// An index out of range gives an empty Range. A block is decoded once, with the `numShortsAtStart`
// of the call that first needs it, so callers must pass the same value each time.
BlockLevelLoader::Range BlockLevelLoader::GetRange(int index, int numShortsAtStart) {
    if (!Enforce::InRange(index, 0, NumLevels())) return {};
    const int bucket = index / numPerRangeBucket;
    if (!allRanges_.LoadedBucket(bucket))
        allRanges_.SetListForBucket(
            bucket, std::make_shared<std::vector<Range>>(ReadBlock(bucket, numShortsAtStart)));
    return allRanges_[index];
}

// Positions and difficulties are deltas that start from 0 in each block.
std::vector<BlockLevelLoader::Range> BlockLevelLoader::ReadBlock(int bucket, int numShortsAtStart) const {
    const auto& starts = rangesBucketStartIndexes_;
    // A header cut short can leave the count set but too few offsets. Checking the higher index
    // first covers starts[bucket] below as well.
    const int end = starts[CheckedIndex(bucket + 1, CountOf(starts))];
    BinaryReader reader = Utils::LoadFromBrotliCompressedBytesToBinaryReader(rawRangesData_, starts[bucket],
                                                                             end - starts[bucket]);

    const int firstIndex = bucket * numPerRangeBucket;
    std::vector<Range> block(std::min(NumLevels() - firstIndex, numPerRangeBucket));
    Range sum;
    bool hasEndDiffs = true;
    for (int i = 0; i < CountOf(block); ++i) {
        // The first delta of a later block is a whole position, so it has two bytes whatever
        // `numShortsAtStart` says. With 5, the ranges 0 to 4, 600 and 1200 are the short ones.
        const bool isShort = (i == 0 && bucket > 0) || firstIndex + i < numShortsAtStart;
        block[i].pos = sum.pos += isShort ? reader.ReadUInt16() : reader.ReadByte();
        if (!hasEndDiffs) continue;
        const float delta = ReadFloatUsingTwoBytes(reader);
        block[i].endDiff = sum.endDiff += delta;
        // This range keeps its lowered sum. Those after it in the block have only a position in
        // the stream, and their endDiff stays 0.
        if (delta < 0) hasEndDiffs = false;
    }
    return block;
}

WholeLevelLoader::WholeLevelLoader(const std::string& modelKey, int difficultyCurve, Difficulty difficulty,
                                   bool doingNewWay, bool useModel, int prevChosenSizeAbValue,
                                   int prevChosenSize2AbValue)
    : LevelHistory({"pc", numPerPrevChosenBucket, 1000, 500, false}, modelKey, difficultyCurve, difficulty,
                   doingNewWay, useModel, prevChosenSize2AbValue),
      prevChosenSizeAbValue_(prevChosenSizeAbValue) {
    // LoadState calls nothing virtual, so it can run here. LoadRanges could not, as it needs
    // GetRangesFilename from the derived class.
    LoadState();
}

bool WholeLevelLoader::LoadRanges(bool usingHalfDeltasForEndDiff, bool usingDeltasForPos,
                                  int numShortsAtStart) {
    Scoped<PrefixedLogWithTimer> log("NewLevelLoader.LoadRanges");
    Scoped<DisposableTimer> timer("NewLevelLoader.LoadRangesP");
    try {
        BinaryReader reader = Utils::LoadFromBrotliFileToBinaryReader(GetRangesFilename());
        timer.CheckElapsedTime("10");
        const int count = reader.ReadInt32();
        if (!Enforce::GreaterThan(count, 300)) return false;
        // From here on the old ranges are gone, and a throw leaves just those read so far.
        allRanges.clear();
        allRanges.reserve(std::min<std::size_t>(count, reader.BytesLeft())); // a damaged count may be huge

        // Carried from one turn to the next, because pos and endDiff may be running sums; each
        // turn stores a copy.
        Range range;
        for (int i = 0; i < count; ++i) {
            if (!usingDeltasForPos)
                range.pos = reader.ReadUInt16();
            else
                range.pos += i < numShortsAtStart ? reader.ReadUInt16() : reader.ReadByte();
            // The stream has either nCandidates or endDiff; the other stays 0.
            if (!doingNewWay)
                range.nCandidates = reader.ReadByte();
            else
                range.endDiff = usingHalfDeltasForEndDiff ? range.endDiff + ReadFloatUsingTwoBytes(reader)
                                                          : reader.ReadSingle();
            allRanges.push_back(range);
        }
        timer.CheckElapsedTime("20");
        return true;
    } catch (...) {
        // Once the loop has begun, this count shows how many ranges were read before the failure.
        Log::Error(RangesFailure(NumLevels()));
        Log::Exception();
        return false;
    }
}

} // namespace Ostrevan::HalvexShared
