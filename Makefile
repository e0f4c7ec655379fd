# The commands of this project. Each installs what is missing, then builds what it needs.
#   make                 builds everything
#   make play            starts the app          make test     runs all tests
#   make test-all        runs all tests, then again with sanitizers, which takes a while
#   make bench           runs the benchmarks     make format   lays out the code
#   make check-content   finds mistakes in templates, pictures, sounds and music
#   make soak            plays every game hundreds of times, which takes a while
#   make figures         measures how strong the computer is in each game (docs/figures.md)
#   make poster          renews the picture and the list of the games in the README
# JOBS=4 limits how much is done at a time. BUILD names the build folder, and OPTIONS are CMake's for a new one.
JOBS ?= $(shell nproc)
BUILD ?= build
CTEST = ctest -j $(JOBS) --output-on-failure --no-tests=error --test-dir
# Other versions lay out the code otherwise. Debian 12 and 13 both have this one.
CLANG_FORMAT = clang-format-19
SOURCES = find . -path './build*' -prune -o -name '*.h' -print0 -o -name '*.cpp' -print0

.PHONY: all install play test test-all test-address test-threads soak figures poster bench check-content format check-format
all: install $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS)

install:
	@tools/install

# Those whose threads are tested.
GAMES_OF_thread = -DGAMES="tris;chess"

# From then on the build itself sees when it has to be set up anew.
$(BUILD)/build.ninja: | install
	@cmake -S . -B $(BUILD) -G Ninja $(OPTIONS)
$(BUILD)-%/build.ninja: | install
	@cmake -S . -B $(BUILD)-$* -G Ninja $(GAMES_OF_$*) $(OPTIONS) -DSANITIZER=$*

play: install $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target brisolas
	@$(BUILD)/brisolas

test: all
	@$(CTEST) $(BUILD)
test-all: test test-address test-threads
test-address: install $(BUILD)-address/build.ninja
	@cmake --build $(BUILD)-address -j $(JOBS)
	@$(CTEST) $(BUILD)-address
test-threads: install $(BUILD)-thread/build.ninja
	@cmake --build $(BUILD)-thread -j $(JOBS) --target threaded_tests
	@$(CTEST) $(BUILD)-thread -L threads

soak: install $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target soak check_damage
	@$(BUILD)/soak --jobs $(JOBS)
	@$(BUILD)/check_damage --seeds 1-200 --jobs $(JOBS)

figures: install $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target figures
	@$(BUILD)/figures --jobs $(JOBS)

poster: install $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target poster
	@$(BUILD)/poster

bench: install $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target bench

check-content: install $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target content -- -k 0
	@cmake --build $(BUILD) -j $(JOBS) --target check_content
	@$(BUILD)/check_content

format:
	@tools/install $(CLANG_FORMAT)
	@$(SOURCES) | xargs -0 $(CLANG_FORMAT) -i
check-format:
	@tools/install $(CLANG_FORMAT)
	@$(SOURCES) | xargs -0 -P $(JOBS) -n 50 $(CLANG_FORMAT) --dry-run --Werror
