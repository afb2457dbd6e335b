-- Pools now store the rivals that fill their free places, with their strength. The table was never used before, so it can be dropped.
DROP TABLE pools;
CREATE TABLE pools (
  id TEXT PRIMARY KEY,
  event TEXT NOT NULL,
  strength BIGINT NOT NULL,
  members BIGINT NOT NULL,
  start BIGINT NOT NULL,
  until BIGINT NOT NULL,
  rivals TEXT NOT NULL,
  result TEXT
);
CREATE INDEX pools_by_event ON pools (event, strength, start);

-- Events that were started outside the calendar.
CREATE TABLE runs (id TEXT PRIMARY KEY, start BIGINT NOT NULL, until BIGINT NOT NULL, run TEXT NOT NULL);
CREATE INDEX runs_by_end ON runs (until);
