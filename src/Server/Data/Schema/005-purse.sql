-- What a purchase took from the practice purse. Earlier ones took nothing.
ALTER TABLE receipts ADD COLUMN cents BIGINT NOT NULL DEFAULT 0;
CREATE INDEX receipts_by_player ON receipts (player);
