# The commands of this project. Each installs what is missing, then builds what it needs.
#   make                 builds everything
#   make play            starts the app          make test     runs all tests, then again with checkers
#   make bench           runs the benchmarks     make format   lays out the code
#   make check-content   finds mistakes in templates, pictures, sounds and music
# JOBS=4 limits how much is done at a time.
JOBS ?= $(shell nproc)

.PHONY: all play test bench check-content format release checked install
all: release

install:
	@tools/install

# From then on the build itself sees when it has to be set up anew.
build/build.ninja: | install
	@cmake -S . -B build -G Ninja
build-checked/build.ninja: | install
	@cmake -S . -B build-checked -G Ninja -DCHECKED=ON

release: install build/build.ninja
	@cmake --build build -j $(JOBS)
checked: install build-checked/build.ninja
	@cmake --build build-checked -j $(JOBS)

play: release
	@build/brisolas

test: release
	@ctest --test-dir build -j $(JOBS) --output-on-failure
	@$(MAKE) --no-print-directory checked
	@ctest --test-dir build-checked -j $(JOBS) --output-on-failure

bench: release
	@cmake --build build --target bench

check-content: install build/build.ninja
	@cmake --build build -j $(JOBS) --target content -- -k 0
	@cmake --build build -j $(JOBS) --target check_content
	@build/check_content

format:
	@tools/install clang-format
	@git ls-files -z '*.h' '*.cpp' | xargs -0 clang-format -i
